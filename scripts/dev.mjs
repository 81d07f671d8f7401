// `npm start` with live reload: pages change while they are open, and the backend starts again when its code changes.
import { createServer } from 'node:http'
import { join, relative } from 'node:path'
import { installPackages, root } from './ready.mjs'

installPackages()
const { createServer: openVite } = await import('vite')

const server = createServer(async (incoming, outgoing) => {
  const { answer } = await backend
  if (!answer(incoming, outgoing)) vite.middlewares(incoming, outgoing)
})
server.on('upgrade', async (...request) => (await backend).upgrade(...request))
const vite = await openVite({ root, server: { middlewareMode: true, hmr: { server } } })

const { readSettings } = await vite.ssrLoadModule('/local/settings.ts')
const started = readSettings(root)
// Records that begin afresh whenever the SQL changes, beside those that `npm start` keeps.
const settings = { ...started, folder: join(started.folder, 'development'), source: 'schemas' }

/** Stands in for a backend that does not start, until its code has changed again. */
const broken = {
  answer: (_, outgoing) => Boolean(outgoing.writeHead(503).end()),
  upgrade: () => {},
  close: () => {},
}

let shown

async function load() {
  try {
    const { openBackend } = await vite.ssrLoadModule('/local/backend.ts')
    const opened = await openBackend(settings)
    // Fresh records have a password of their own.
    if (opened.welcome !== shown) console.log((shown = opened.welcome))
    return opened
  } catch (error) {
    console.error(error.message)
    return broken
  }
}

let backend = load()
let soon
vite.watcher.on('all', (_, file) => {
  if (!/^(local|supabase)\/(?!.*\.test\.)/.test(relative(root, file))) return
  clearTimeout(soon)
  // Several files often change at once.
  soon = setTimeout(() => (backend = backend.then((current) => current.close()).then(load)), 100)
})

await backend
server.on('error', ({ message }) => {
  console.error(message)
  process.exit(1)
})
server.listen(settings.port, settings.host)

const end = async () => {
  await (await backend).close()
  process.exit()
}
process.once('SIGINT', end).once('SIGTERM', end)
