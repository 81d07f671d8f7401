import type { WebSocket } from 'ws'
import type { Subscription, Wish } from './subscription.ts'

/** One channel of one browser. */
export interface Channel {
  topic: string
  /** The subscriber's token, replaced whenever it is renewed. */
  token: string
  subscriptions: Subscription[]
}

type Frame = [joinRef: string | null, ref: string | null, topic: string, event: string, payload: Payload]

interface Payload {
  config?: { postgres_changes?: Wish[] }
  access_token?: string
}

/** Whoever is this far behind reads too slowly to be told more. */
const LARGEST_BACKLOG = 4 * 1024 * 1024

/** One browser's socket with its channels. */
export class Connection {
  readonly channels = new Map<string, Channel>()
  private isAlive = true

  constructor(
    private readonly socket: WebSocket,
    /** Answers what a subscriber will be told of, or refuses by an error. */
    private readonly accept: (wishes: Wish[], token?: string) => Omit<Channel, 'topic'>,
  ) {
    socket.on('message', (data, isBinary) => {
      // Binary frames carry messages between browsers, which are not offered.
      if (!isBinary) this.receive(String(data))
    })
    socket.on('pong', () => (this.isAlive = true))
    socket.on('error', () => socket.terminate())
  }

  send([joinRef, ref, topic, event]: [string | null, string | null, string, string], payload: unknown) {
    if (this.socket.bufferedAmount > LARGEST_BACKLOG) this.socket.terminate()
    else this.socket.send(JSON.stringify([joinRef, ref, topic, event, payload]))
  }

  end() {
    this.socket.terminate()
  }

  /** Ends a connection that did not answer since the last time. */
  check() {
    if (!this.isAlive) return this.socket.terminate()
    this.isAlive = false
    this.socket.ping()
  }

  private receive(text: string) {
    try {
      const [joinRef, ref, topic, event, payload] = JSON.parse(text) as Frame
      const reply = this.answer(topic, event, payload)
      this.send([joinRef, ref, topic, 'phx_reply'], reply)
    } catch {
      this.socket.close(1008, 'Not a frame of this protocol')
    }
  }

  private answer(topic: string, event: string, payload: Payload) {
    const channel = this.channels.get(topic)
    switch (event) {
      case 'phx_join':
        return this.join(topic, payload)
      case 'phx_leave':
        this.channels.delete(topic)
        break
      case 'access_token':
        if (channel && payload.access_token) channel.token = payload.access_token
        break
      case 'heartbeat':
        break
      default:
        return { status: 'error', response: { reason: 'Only changes to rows are offered' } }
    }
    return { status: 'ok', response: {} }
  }

  private join(topic: string, { config, access_token }: Payload) {
    try {
      const channel = { topic, ...this.accept(config?.postgres_changes ?? [], access_token) }
      this.channels.set(topic, channel)
      const postgres_changes = channel.subscriptions.map(({ id, wish }) => ({ ...wish, id }))
      return { status: 'ok', response: { postgres_changes } }
    } catch (error) {
      return { status: 'error', response: { reason: error instanceof Error ? error.message : String(error) } }
    }
  }
}
