import { type SupabaseClient, createClient } from '@supabase/supabase-js'
import { mkdtemp, readFile, rm } from 'node:fs/promises'
import { type Server, createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { inject } from 'vitest'
import ws from 'ws'
import { ENDPOINTS, upgradesFor } from './endpoints.ts'
import type { Local } from './http.ts'
import { type Database, openDatabase } from './postgres/database.ts'
import { runAsOwner } from './postgres/migrations.ts'
import { answering, upgrading } from './server.ts'
import { signToken } from './tokens.ts'

export interface TestServer extends Local {
  /** The real client library, as a device of its own, signed out unless it is given a key. */
  device: (key?: string) => SupabaseClient
  /** The token of a session that bears the account's own id. */
  tokenOf: (account: string, seconds?: number) => string
  close: () => Promise<void>
}

/** The whole server on a fresh database with the tables of one test. */
export async function openTestServer(sql: string): Promise<TestServer> {
  const database = await openDatabase(undefined, new Blob([await readFile(inject('hosted'))]))
  await runAsOwner(database, 'test', sql)
  const server = await serveDatabase(database)
  return { ...server, close: () => server.close().then(database.close) }
}

/** The whole server on a database that stays open when it closes. */
export async function serveDatabase(database: Database): Promise<TestServer> {
  const folder = await mkdtemp(join(tmpdir(), 'local-'))
  const local: Local = { database, folder, origin: '', secret: 'a secret', serviceKey: 'sb_secret_test' }
  const server = await listen(createServer())
  local.origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
  server.on('request', answering(ENDPOINTS, local)).on('upgrade', upgrading(await upgradesFor(local)))
  return Object.assign(local, {
    device: (key = 'sb_publishable_test') =>
      createClient(local.origin, key, {
        auth: { autoRefreshToken: false, storageKey: crypto.randomUUID() },
        // A busy machine may answer late.
        realtime: { transport: ws as never, timeout: 600_000 },
      }),
    tokenOf: (account: string, seconds = 600) =>
      signToken(
        { sub: account, session_id: account, role: 'authenticated', exp: Date.now() / 1000 + seconds },
        local.secret,
      ),
    close: async () => {
      server.closeAllConnections()
      server.close()
      await rm(folder, { recursive: true })
    },
  })
}

const listen = (server: Server) =>
  new Promise<Server>((resolve) => server.listen(0, '127.0.0.1', () => resolve(server)))
