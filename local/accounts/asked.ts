import type { Local } from '../http.ts'
import type { Caller } from '../postgres/database.ts'

/** A request about accounts. */
export interface Asked {
  query: URLSearchParams
  /** A text of the request's body; empty when there is none. */
  text: (name: string) => string
  caller: Caller
  local: Local
  /** Where the request comes from. */
  address: string
  /** The account that the path names. */
  id: string
}
