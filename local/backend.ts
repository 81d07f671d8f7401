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
import { startTimer } from './timer.ts'

/** What a hosted project is to the application: records, accounts, files, functions, live rows. */
export interface Backend {
  /** What to tell whoever started it. */
  welcome: string
  answer: (incoming: IncomingMessage, outgoing: ServerResponse) => boolean
  upgrade: (incoming: IncomingMessage, socket: Duplex, head: Buffer) => boolean
  close: () => Promise<void>
}

export async function openBackend(settings: Settings): Promise<Backend> {
  // Records, files and mails are for whoever runs this, and for no other account of the machine.
  process.umask(0o077)
  mkdirSync(settings.folder, { recursive: true })
  const leave = await occupy(settings.folder)
  const { database, secret, serviceKey, demonstration } = await openInstallation(settings).catch((error) => {
    leave()
    throw error
  })
  const local: Local = { database, folder: settings.folder, origin: originOf(settings), secret, serviceKey }
  await removeUnclaimedBytes(local)
  const stopTimer = await startTimer(local)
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
    upgrade: upgrading(await upgradesFor(local)),
    close: async () => {
      stopTimer()
      await database.close()
      leave()
    },
  }
}
