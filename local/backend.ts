import type { IncomingMessage, ServerResponse } from 'node:http'
import { mkdirSync } from 'node:fs'
import type { Duplex } from 'node:stream'
import { ENDPOINTS, upgradesFor } from './endpoints.ts'
import type { Local } from './http.ts'
import { openInstallation } from './installation.ts'
import { occupy } from './occupation.ts'
import { answering, upgrading } from './server.ts'
import { type Settings, originOf } from './settings.ts'
import { removeUnclaimedBytes } from './storage/bytes.ts'

/** What a hosted project is to the application: records, accounts, files, functions, live rows. */
export interface Backend {
  /** What to tell whoever started it. */
  welcome: string
  answer: (incoming: IncomingMessage, outgoing: ServerResponse) => boolean
  upgrade: (incoming: IncomingMessage, socket: Duplex, head: Buffer) => boolean
  close: () => Promise<void>
}

export async function openBackend(settings: Settings): Promise<Backend> {
  mkdirSync(settings.folder, { recursive: true, mode: 0o700 })
  const leave = await occupy(settings.folder)
  const { database, secret, serviceKey, demonstration } = await openInstallation(settings)
  const local: Local = { database, folder: settings.folder, origin: originOf(settings), secret, serviceKey }
  await removeUnclaimedBytes(local)
  const { accounts, password } = demonstration
  return {
    welcome: [
      '',
      `  ${local.origin}`,
      '',
      ...accounts.map((account) => `  ${account}`),
      `  Their password: ${password}`,
      '',
    ].join('\n'),
    answer: answering(ENDPOINTS, local),
    upgrade: upgrading(upgradesFor(local)),
    close: async () => {
      await database.close()
      leave()
    },
  }
}
