import { accounts } from './accounts/endpoint.ts'
import { functions } from './functions/endpoint.ts'
import type { Endpoint, Local, Upgrade } from './http.ts'
import { mails } from './mails.ts'
import { liveRows } from './realtime/endpoint.ts'
import { storage } from './storage/endpoint.ts'
import { tables } from './tables/endpoint.ts'

/** What answers under each prefix. */
export const ENDPOINTS: Record<string, Endpoint> = {
  '/auth/v1': accounts,
  '/rest/v1': tables,
  '/mails': mails,
  '/storage/v1': storage,
  '/functions/v1': functions,
}

/** What takes over a web socket under each prefix. */
export const upgradesFor = async (local: Local): Promise<Record<string, Upgrade>> => ({
  '/realtime/v1': await liveRows(local),
})
