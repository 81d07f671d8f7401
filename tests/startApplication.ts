import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { cp, mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { freePort } from './freePort'

async function answers(address: string): Promise<boolean> {
  return fetch(address).then(
    (response) => response.ok,
    () => false,
  )
}

/** What an application left behind that was stopped. */
export interface Records {
  dataFolder: string
  password: string
}

/**
 * Starts the whole application the way a newcomer does, on a data folder of its own that is gone after its end: with
 * fresh records, or with a copy of others.
 */
export async function startApplication(program = ['scripts/start.mjs'], records?: Records) {
  const dataFolder = await mkdtemp(join(tmpdir(), 'application-'))
  if (records) await cp(records.dataFolder, dataFolder, { recursive: true })
  const password = records?.password ?? crypto.randomUUID()
  const port = await freePort()
  const address = `http://127.0.0.1:${port}`
  const application = spawn(process.execPath, program, {
    env: { ...process.env, PORT: String(port), DATA_DIR: dataFolder, DEMO_PASSWORD: password },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  let printed = ''
  application.stdout.on('data', (text: Buffer) => (printed += text.toString()))

  /** Ends it and leaves its records, for whoever wants to look into them. */
  async function stop() {
    if (application.exitCode !== null || application.signalCode !== null) return
    application.kill()
    await once(application, 'exit')
  }
  async function end() {
    await stop()
    await rm(dataFolder, { recursive: true, force: true })
  }

  while (!(await answers(address))) {
    if (application.exitCode !== null) {
      await end()
      throw new Error(`The application did not start:\n${printed}`)
    }
    await new Promise((resolve) => setTimeout(resolve, 100))
  }
  return { address, dataFolder, password, stop, end }
}

export type StartedApplication = Awaited<ReturnType<typeof startApplication>>
