import { once } from 'node:events'
import { createServer } from 'node:http'
import { serveApplication } from './application/files.ts'
import { openBackend } from './backend.ts'
import { CannotStart, type Settings, readSettings } from './settings.ts'

/** Serves the built application and its backend on one address until the process is told to end. */
async function serve(settings: Settings, built: string) {
  const backend = await openBackend(settings)
  const application = serveApplication(built)
  const server = createServer((incoming, outgoing) => {
    if (!backend.answer(incoming, outgoing)) void application(incoming, outgoing)
  })
  server.on('upgrade', (incoming, socket, head) => {
    if (!backend.upgrade(incoming, socket, head)) socket.destroy()
  })
  const end = async () => {
    server.close()
    server.closeAllConnections()
    await backend.close()
    process.exit()
  }
  process.once('SIGINT', end).once('SIGTERM', end)

  server.listen(settings.port, settings.host)
  await once(server, 'listening').catch(async ({ code }: NodeJS.ErrnoException) => {
    await backend.close()
    throw new CannotStart(
      `Port ${settings.port} of ${settings.host} cannot be used (${code}). Choose another PORT.`,
    )
  })
  console.log(backend.welcome)
}

/** `root` is the project's folder, `built` the one with the built application. */
export async function start(root: string, built: string): Promise<void> {
  try {
    await serve(readSettings(root), built)
  } catch (error) {
    if (!(error instanceof CannotStart)) throw error
    console.error(error.message)
    process.exit(1)
  }
}
