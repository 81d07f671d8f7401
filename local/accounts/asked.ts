import type { Local } from '../http.ts'
import type { Caller } from '../postgres/database.ts'
import { refusal } from './refusal.ts'

/** A request about accounts. */
export interface Asked {
  query: URLSearchParams
  /** A text of the request's body; empty when there is none. */
  text: (name: string) => string
  /** Of what the body holds, but for what is null. */
  names: string[]
  caller: Caller
  local: Local
  /** Where the request comes from. */
  address: string
  /** The account that the path names. */
  id: string
}

/** What a hosted project would do and we do not; left out without a word it would go unnoticed. */
export function refuseMore({ names }: Asked, known: string[]) {
  const more = names.filter((name) => !known.includes(name))
  if (more.length > 0)
    throw refusal(400, 'not_offered', `npm start does not offer to change ${more.join(', ')}`)
}
