import { functions } from './functions/endpoint.ts'
import type { Endpoint, Local, Upgrade } from './http.ts'
import { storage } from './storage/endpoint.ts'

/** What answers under each prefix. */
export const ENDPOINTS: Record<string, Endpoint> = {
  '/storage/v1': storage,
  '/functions/v1': functions,
}

/** What takes over a web socket under each prefix. */
export const upgradesFor = (_local: Local): Record<string, Upgrade> => ({})
