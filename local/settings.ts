import { networkInterfaces } from 'node:os'
import { join, resolve } from 'node:path'
import type { Source } from './postgres/migrations.ts'

/** Why nothing was started, said to whoever tried. */
export class CannotStart extends Error {}

export interface Settings {
  /** Where the project lies. */
  root: string
  port: number
  host: string
  /** Where records, files and mails are kept. */
  folder: string
  /** The password of the demonstration's accounts; made at the first start when it is not chosen. */
  demoPassword: string | undefined
  /** What makes the records. From `schemas` they begin afresh whenever it changes. */
  source: Source
}

/** An empty setting counts as none. */
export function readSettings(root: string, env: NodeJS.ProcessEnv = process.env): Settings {
  const port = Number(env.PORT || 4310)
  if (!Number.isInteger(port) || port < 0 || port > 65_535)
    throw new CannotStart(`PORT is no port: ${env.PORT}`)
  return {
    root,
    port,
    host: env.HOST || '127.0.0.1',
    folder: env.DATA_DIR ? resolve(env.DATA_DIR) : join(root, 'data'),
    demoPassword: env.DEMO_PASSWORD || undefined,
    source: 'migrations',
  }
}

/** The address that people open. A server that listens everywhere is reached from other devices by the machine's own. */
export function originOf({ host, port }: Settings): string {
  const everywhere = host === '0.0.0.0' || host === '::'
  const own = Object.values(networkInterfaces()).flatMap((addresses) => addresses ?? [])
  const outside = own.find(({ family, internal }) => family === 'IPv4' && !internal)
  const name = everywhere ? (outside?.address ?? '127.0.0.1') : host
  return `http://${name.includes(':') ? `[${name}]` : name}:${port}`
}
