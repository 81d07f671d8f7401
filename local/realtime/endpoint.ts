import { WebSocketServer } from 'ws'
import type { Local, Upgrade } from '../http.ts'
import { callerWith } from '../tokens.ts'
import { Announcer } from './announcer.ts'
import { Connection } from './connection.ts'
import { subscribe } from './subscription.ts'

const PING_EVERY = 30_000

/** Live rows, `/realtime/v1`: tells each subscriber of the changes to rows that it may read. */
export function liveRows(local: Local): Upgrade {
  const announcer = new Announcer(local)
  const started = announcer.start()
  const sockets = new WebSocketServer({ noServer: true, maxPayload: 256 * 1024 })
  setInterval(() => announcer.connections.forEach((connection) => connection.check()), PING_EVERY).unref()

  return async (request, socket, head) => {
    // Whoever hangs up while we start must not end the server.
    socket.on('error', () => socket.destroy())
    await started
    const key = new URL(request.url ?? '', local.origin).searchParams.get('apikey') ?? ''
    sockets.handleUpgrade(request, socket, head, (opened) => {
      const connection = new Connection(opened, (wishes, token = key) => {
        callerWith(token, local)
        return { token, subscriptions: wishes.map((wish) => subscribe(wish, announcer.tables)) }
      })
      announcer.connections.add(connection)
      opened.on('close', () => announcer.connections.delete(connection))
    })
  }
}
