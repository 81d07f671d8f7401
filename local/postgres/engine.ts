import type { PGlite } from '@electric-sql/pglite'

type Ways = Pick<PGlite, 'query' | 'exec' | 'execProtocolStream' | 'dumpDataDir' | 'close'>

/** Runs SQL, one question at a time, for as long as it lives. */
export interface Engine {
  /** Asks the embedded Postgres in one of its own ways. A question that takes longer ends the engine. */
  ask<Name extends keyof Ways>(
    name: Name,
    given: Parameters<Ways[Name]>,
    milliseconds: number,
  ): ReturnType<Ways[Name]>
  onNotification(tell: (channel: string) => void): void
  /** False once it was ended, and its open transaction lost. */
  readonly isAlive: boolean
  end(): Promise<unknown>
}

/** The embedded Postgres in this process, which does nothing else while it works, and so cannot end it. */
export const engineHere = (postgres: PGlite): Engine => ({
  // oxlint-disable-next-line typescript/no-explicit-any
  ask: (name, given) => (postgres[name] as any)(...given),
  onNotification: (tell) => postgres.onNotification(tell),
  isAlive: true,
  end: async () => {},
})
