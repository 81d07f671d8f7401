import type { Caller, Database } from '../../local/postgres/database.ts'
import { type Arguments, callFunction, idsIn, tryCall } from './calling.ts'
import { holdToDeclared, type Questions } from './declaredAnswers.ts'

/** A raised exception, or a right that is missing. Anything else is a fault of the test or of the SQL. */
const isRefusal = (error: unknown): error is Error =>
  error instanceof Error && 'code' in error && ['P0001', '42501'].includes(String(error.code))

const SAYS_NOTHING = ['null', 'false', '[]', '{}', '{"success":true}']

/** Somebody who asks the backend, with no other rights than their session gives. */
export class Person {
  constructor(
    private readonly database: Database,
    private readonly caller: Caller,
    private readonly neighbour: Caller,
    private readonly questions: Questions,
  ) {}

  /**
   * Calls a function of the database. When the call names records, the neighbour organisation tries it first: it must
   * neither change nor be shown anything. The answer must be what the application's services declare of it.
   */
  async call<Answer = unknown>(name: string, args: Arguments = {}): Promise<Answer> {
    const isOurs = this.caller !== this.neighbour && idsIn(args).length > 0
    const theirs = isOurs && (await tryCall(this.database, this.neighbour, name, args))
    if (theirs && theirs.writes > 0) throw new Error(`${name} lets another organisation change these records`)
    const answer = await this.ask(name, args).catch((error: Error) => {
      // A failed test shows the line that asked, not one of the database's own.
      Error.captureStackTrace(error, this.call)
      throw error
    })
    const shown = JSON.stringify(answer ?? null)
    if (theirs && JSON.stringify(theirs.answer) === shown && !SAYS_NOTHING.includes(shown)) {
      throw new Error(`${name} shows these records to another organisation`)
    }
    holdToDeclared(name, args, answer, this.questions[name])
    return answer as Answer
  }

  /** The sentence with which a function refuses this call. */
  async refusal(name: string, args: Arguments = {}): Promise<string> {
    try {
      const answer = await this.ask(name, args)
      return `NOT REFUSED: ${JSON.stringify(answer)}`
    } catch (error) {
      if (isRefusal(error)) return error.message
      throw error
    }
  }

  /** What this person sees of the tables: `read('full_name from users where status = $1', ['active'])`. */
  async read<Row = Record<string, unknown>>(query: string, values: unknown[] = []): Promise<Row[]> {
    const { rows } = await this.database.as(this.caller, (transaction) =>
      transaction.query<Row>(`select ${query}`, values),
    )
    return rows
  }

  /** Puts a file's row into a bucket, as an upload does. */
  async addFile(bucket: string, name: string): Promise<void> {
    await this.database.as(this.caller, (transaction) =>
      transaction.query(
        'insert into storage.objects (bucket_id, name, owner_id) values ($1, $2, auth.uid()::text)',
        [bucket, name],
      ),
    )
  }

  private ask(name: string, args: Arguments): Promise<unknown> {
    return this.database.as(this.caller, (transaction) => callFunction(transaction, name, args))
  }
}
