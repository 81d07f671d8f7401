import { randomUUID } from 'node:crypto'
import { once } from 'node:events'
import { readdirSync, rmSync, writeFileSync } from 'node:fs'
import { type AddressInfo, connect, createServer } from 'node:net'
import { join } from 'node:path'
import { CannotStart } from './settings.ts'

// Two processes on one data folder would lose records without a word. A file that names a process is not enough to
// keep them apart: it outlives a crash, and the next process may bear the same number. So whoever works in the folder
// also answers on a port of its own, which ends with it in any case.

const NAME = /^in-use-by-(\d+)-at-(\d+)-/

/** Keeps other processes out of the folder until this one ends. Answers what ends it earlier. */
export async function occupy(folder: string): Promise<() => void> {
  const id = randomUUID()
  const door = createServer((socket) => socket.on('error', () => {}).end(mine))
    .listen(0, '127.0.0.1')
    .unref()
  await once(door, 'listening')
  const mine = `in-use-by-${process.pid}-at-${(door.address() as AddressInfo).port}-${id}`
  const leave = () => {
    door.close()
    rmSync(join(folder, mine), { force: true })
  }
  // Shown before looking around, so that of two who come at once neither overlooks the other.
  writeFileSync(join(folder, mine), '')
  for (const other of readdirSync(folder)) {
    const [, process, port] = NAME.exec(other) ?? []
    if (!port || other === mine) continue
    if (isRunning(Number(process)) && (await answersAs(other, Number(port)))) {
      leave()
      throw new CannotStart(
        `${folder} is in use by process ${process}. Stop that one, or choose another DATA_DIR.`,
      )
    }
    rmSync(join(folder, other), { force: true })
  }
  return leave
}

function isRunning(process: number): boolean {
  try {
    return globalThis.process.kill(process, 0)
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'EPERM'
  }
}

/** One that is too busy to say its name counts as being there. */
const answersAs = (name: string, port: number) =>
  new Promise<boolean>((resolve) => {
    const socket = connect(port, '127.0.0.1').setEncoding('utf8').setTimeout(2000)
    const say = (answer: boolean) => {
      socket.destroy()
      resolve(answer)
    }
    socket.once('timeout', () => say(true))
    socket.once('data', (said) => say(String(said) === name))
    socket.once('error', () => say(false))
    socket.once('end', () => say(false))
  })
