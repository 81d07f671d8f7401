import { type messages, protocol } from '@electric-sql/pglite'
import { type Caller, type Database, patienceWith } from '../postgres/database.ts'

const { serialize } = protocol
const TEXT = 25

/** The first row, as texts, and how many rows were read or changed. */
export interface Answer {
  row: (string | null)[]
  count: number
}

/** Runs a statement whose values are texts. What `read` refuses, by throwing, is taken back. */
export type Ask = <T>(sql: string, values: string[], read: (answer: Answer) => T) => Promise<T>

const statement = (text: string, values: string[] = []) => [
  serialize.parse({ text, types: values.map(() => TEXT) }),
  serialize.bind({ values }),
  serialize.execute({}),
]

function lastOf(answers: messages.BackendMessage[]): Answer {
  const row = answers.findLast(({ name }) => name === 'dataRow') as messages.DataRowMessage
  const done = answers.findLast(({ name }) => name === 'commandComplete') as messages.CommandCompleteMessage
  return { row: row.fields as Answer['row'], count: Number(done.text.split(' ').at(-1)) }
}

/**
 * Asks in the caller's name. What only reads has nothing to take back, so one message is enough: each one to the database
 * and back takes as long as a short question.
 */
export const askingAs =
  ({ postgres }: Database, caller: Caller) =>
  (readOnly: boolean): Ask =>
  async (sql, values, read) => {
    const become = statement(
      `select set_config('role', $1, true), set_config('request.jwt.claims', $2, true),
         set_config('transaction_read_only', $3, true)`,
      [caller.role, JSON.stringify(caller.claims), String(readOnly)],
    )
    const messages = Buffer.concat([...become, ...statement(sql, values), serialize.sync()])
    const patience = patienceWith(caller)
    if (readOnly) return read(lastOf(await postgres.send(messages, patience)))
    return postgres.transaction(
      async (transaction) => read(lastOf(await transaction.send(messages))),
      patience,
    )
  }
