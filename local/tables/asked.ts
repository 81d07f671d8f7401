import type { Wishes } from './answer.ts'
import type { Ask } from './ask.ts'
import type { Catalogue } from './catalogue.ts'

/** A request about one table or function. */
export interface Asked extends Wishes {
  method: string
  /** Of the table or the function. */
  name: string
  query: URLSearchParams
  body: string
  /** What the header `Prefer` says. */
  preferences: string
  catalogue: Catalogue
  asking: (readOnly: boolean) => Ask
}
