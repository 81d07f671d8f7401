import { openEngine } from './engine.mjs'
import { engineHere } from './engine.ts'
import { EngineThread } from './engineThread.ts'
import { PATIENCE, Postgres, type Transaction } from './postgres.ts'

export type { Transaction }

/** Who a statement runs for. Row security and grants decide what the role may touch. */
export interface Caller {
  role: 'anon' | 'authenticated' | 'service_role'
  claims: Record<string, unknown>
}

export const SIGNED_OUT: Caller = { role: 'anon', claims: { role: 'anon' } }

/** A stranger's question may take less time than anybody else's. */
export const patienceWith = ({ role }: Caller) => (role === 'anon' ? 3000 : PATIENCE)

/** The embedded Postgres. Its transactions run one at a time, so inside `work` use only the handle it is given. */
export class Database {
  constructor(readonly postgres: Postgres) {}

  /** Runs `work` in one transaction under the caller's own role. */
  as<T>(caller: Caller, work: (transaction: Transaction) => Promise<T>): Promise<T> {
    return this.postgres.transaction(async (transaction) => {
      await transaction.query(
        `select set_config('role', $1, true), set_config('request.jwt.claims', $2, true)`,
        [caller.role, JSON.stringify(caller.claims)],
      )
      return work(transaction)
    }, patienceWith(caller))
  }

  /** For what a hosted project does behind its own doors: accounts, sessions, stored files' bookkeeping. */
  asHost<T>(work: (transaction: Transaction) => Promise<T>, milliseconds?: number): Promise<T> {
    return this.postgres.transaction(work, milliseconds)
  }

  close = () => this.postgres.close()
}

async function ready(postgres: Postgres): Promise<Database> {
  await postgres.exec('')
  return new Database(postgres)
}

/** Opens the database kept in `folder`, or one in memory, perhaps filled from a snapshot. */
export const openDatabase = (folder?: string, snapshot?: Blob) =>
  ready(new Postgres(async () => engineHere(await openEngine(folder, snapshot))))

/** Opens the database kept in `folder` beside the server, which goes on with its other work. */
export const openDatabaseBeside = (root: string, folder: string) =>
  ready(new Postgres(() => EngineThread.open(`${root}/local/postgres/thread.mjs`, folder)))
