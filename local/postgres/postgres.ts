import type { Results } from '@electric-sql/pglite'
import type { Engine } from './engine.ts'

/** How long a hosted project lets one question run, in milliseconds. */
export const PATIENCE = 8000

/** How long those who ask may still take when the database closes. */
const LAST_MOMENTS = 1000

/** What is asked here happens whole or not at all. */
export class Transaction {
  /** Whatever is asked after its end would be asked with every right. */
  isOpen = true

  constructor(
    private readonly engine: Engine,
    private readonly milliseconds: number,
  ) {}

  private get open(): Engine {
    if (!this.isOpen) throw new Error('The transaction has ended')
    return this.engine
  }

  query = <Row>(sql: string, values?: unknown[]) =>
    this.open.ask('query', [sql, values], this.milliseconds) as Promise<Results<Row>>

  exec = (sql: string) => this.open.ask('exec', [sql], this.milliseconds)

  /** Messages of the database's own protocol, for what must be fast. */
  send = (messages: Uint8Array) => this.open.ask('execProtocolStream', [messages], this.milliseconds)

  rollback = () => this.end('rollback')

  async end(how: 'commit' | 'rollback') {
    if (!this.isOpen) return
    await this.exec(how)
    this.isOpen = false
  }
}

/** Asks the engine one question at a time, and opens it again when it had to be ended. */
export class Postgres {
  private engine: Engine | undefined
  private turn: Promise<unknown> = Promise.resolve()
  private isClosing = false
  private readonly listeners = new Map<string, () => void>()

  constructor(private readonly open: () => Promise<Engine>) {}

  query = <Row>(sql: string, values?: unknown[]) =>
    this.inTurn((engine) => engine.ask('query', [sql, values], PATIENCE)) as Promise<Results<Row>>

  exec = (sql: string, milliseconds = PATIENCE) =>
    this.inTurn((engine) => engine.ask('exec', [sql], milliseconds))

  /** Messages of the database's own protocol, which together are one transaction. */
  send = (messages: Uint8Array, milliseconds: number) =>
    this.inTurn((engine) => engine.ask('execProtocolStream', [messages], milliseconds))

  dumpDataDir = () => this.inTurn((engine) => engine.ask('dumpDataDir', ['none'], Infinity))

  /** Inside `work` use only the handle that it is given. */
  transaction = <T>(work: (transaction: Transaction) => Promise<T>, milliseconds = PATIENCE): Promise<T> =>
    this.inTurn(async (engine) => {
      const transaction = new Transaction(engine, milliseconds)
      await transaction.exec('begin')
      try {
        const answer = await work(transaction)
        await transaction.end('commit')
        return answer
      } catch (error) {
        // An engine that was ended has nothing left to take back.
        if (engine.isAlive) await transaction.rollback()
        throw error
      }
    })

  /** Calls `hear` whenever something was said on the channel, and when it may have been missed. */
  async listen(channel: string, hear: () => void): Promise<void> {
    this.listeners.set(channel, hear)
    await this.exec(`listen ${channel}`)
  }

  close = async () => {
    this.isClosing = true
    const late = setTimeout(() => this.engine?.end(), LAST_MOMENTS)
    await this.turn
    clearTimeout(late)
    if (this.engine?.isAlive) await this.engine.ask('close', [], LAST_MOMENTS).catch(() => {})
    await this.engine?.end()
  }

  private inTurn<T>(work: (engine: Engine) => Promise<T>): Promise<T> {
    const answer = this.turn.then(async () => work(await this.running()))
    this.turn = answer.catch(() => {})
    return answer
  }

  private async running(): Promise<Engine> {
    if (this.isClosing) throw new Error('The database is closing')
    if (this.engine?.isAlive) return this.engine
    // Two at once would lose records without a word.
    await this.engine?.end()
    const engine = await this.open()
    engine.onNotification((channel) => this.listeners.get(channel)?.())
    for (const [channel, hear] of this.listeners) {
      await engine.ask('exec', [`listen ${channel}`], PATIENCE)
      hear()
    }
    return (this.engine = engine)
  }
}
