/*
 * Takes web sockets for live rows and ties them all to one announcer, which has started before the
 * first upgrade can be handled. A connection turns wishes into subscriptions through the callback
 * given here, and stays in the announcer's set until its socket closes.
 */
import { WebSocketServer } from 'ws'
import type { Local, Upgrade } from '../http.ts'
import { callerWith } from '../tokens.ts'
import { Announcer } from './announcer.ts'
import { Connection } from './connection.ts'
import { subscribe } from './subscription.ts'

const PING_EVERY = 30_000

/** Live rows, `/realtime/v1`: tells each subscriber of the changes to rows that it may read. */
export async function liveRows(local: Local): Promise<Upgrade> {
  const announcer = new Announcer(local)
  await announcer.start()
  const sockets = new WebSocketServer({ noServer: true, maxPayload: 256 * 1024 })
  setInterval(() => announcer.connections.forEach((connection) => connection.check()), PING_EVERY).unref()

  return (request, socket, head) => {
    const key = new URL(request.url ?? '', local.origin).searchParams.get('apikey') ?? ''
    sockets.handleUpgrade(request, socket, head, (opened) => {
      const connection = new Connection(opened, (wishes, token = key) => {
        // Called only for its throw: a refused token ends the attempt before a wish is looked at.
        callerWith(token, local)
        return { token, subscriptions: wishes.map((wish) => subscribe(wish, announcer.tables)) }
      })
      announcer.connections.add(connection)
      opened.on('close', () => announcer.connections.delete(connection))
    })
  }
}
