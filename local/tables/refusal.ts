import { isDiskFull, Refusal } from '../http.ts'
import type { Caller } from '../postgres/database.ts'

/** Why a request for rows was refused, as the client library reads it. */
export const refusal = (status: number, code: string, message: string, details: string | null = null) =>
  new Refusal(status, { code, message, details, hint: null })

interface DatabaseError {
  code: string
  message: string
  detail?: string
  hint?: string
}

const isDatabaseError = (error: unknown): error is DatabaseError =>
  !isDiskFull(error) &&
  error instanceof Error &&
  /^[\dA-Z]{5}$/.test((error as unknown as DatabaseError).code)

/** The first that a code begins with. */
const STATUSES: [code: string, status: number][] = [
  ['P0001', 400],
  ['23503', 409],
  ['23505', 409],
  ['25006', 405],
  ['42883', 404],
  ['42P01', 404],
  ['42P17', 500],
  ['0L', 403],
  ['0P', 403],
  ['28', 403],
  ['08', 503],
  ['53', 503],
  ...['25', '2D', '38', '39', '3B', '40', '54', '55', '57', '58', 'F0', 'HV', 'P0', 'XX'].map(
    (start): [string, number] => [start, 500],
  ),
]

/** What the database refused, in its own words; any other error is a fault of ours and passes. */
export function explain(error: unknown, caller: Caller): unknown {
  if (!isDatabaseError(error)) return error
  const { code, message, detail = null, hint = null } = error
  const forbidden = caller.role === 'anon' ? 401 : 403
  const status =
    code === '42501' ? forbidden : (STATUSES.find(([start]) => code.startsWith(start))?.[1] ?? 400)
  return new Refusal(status, { code, message, details: detail, hint })
}
