import { createServer } from 'node:net'

/** Below those that the system gives to whoever connects, so that no browser takes it first. */
const PORTS = { first: 10_000, count: 20_000 }

export const freePort = () =>
  new Promise<number>((resolve) => {
    const port = PORTS.first + Math.floor(Math.random() * PORTS.count)
    const probe = createServer()
    probe.once('error', () => resolve(freePort()))
    probe.listen(port, '127.0.0.1', () => probe.close(() => resolve(port)))
  })
