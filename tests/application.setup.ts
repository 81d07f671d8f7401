import { spawn } from 'node:child_process'
import { mkdtemp, rm } from 'node:fs/promises'
import { createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { TestProject } from 'vitest/node'

declare module 'vitest' {
  interface ProvidedContext {
    address: string
    dataFolder: string
    password: string
  }
}

const freePort = () =>
  new Promise<number>((resolve) => {
    const probe = createServer().listen(0, '127.0.0.1', () => {
      const { port } = probe.address() as { port: number }
      probe.close(() => resolve(port))
    })
  })

async function answers(address: string): Promise<boolean> {
  return fetch(address).then(
    (response) => response.ok,
    () => false,
  )
}

/** Starts the whole application once for all journeys, the way a newcomer does, on a data folder of its own. */
export default async function startApplication(project: TestProject) {
  const dataFolder = await mkdtemp(join(tmpdir(), 'journeys-'))
  const password = crypto.randomUUID()
  const port = await freePort()
  const address = `http://127.0.0.1:${port}`
  const application = spawn(process.execPath, ['scripts/start.mjs'], {
    env: { ...process.env, PORT: String(port), DATA_DIR: dataFolder, DEMO_PASSWORD: password },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  let printed = ''
  application.stdout.on('data', (text: Buffer) => (printed += text.toString()))

  while (!(await answers(address))) {
    if (application.exitCode !== null) throw new Error(`The application did not start:\n${printed}`)
    await new Promise((resolve) => setTimeout(resolve, 100))
  }
  project.provide('address', address)
  project.provide('dataFolder', dataFolder)
  project.provide('password', password)

  return async () => {
    const ended = new Promise((resolve) => application.once('exit', resolve))
    application.kill()
    await ended
    await rm(dataFolder, { recursive: true, force: true })
  }
}
