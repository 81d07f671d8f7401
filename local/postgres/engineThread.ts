import { statfsSync } from 'node:fs'
import { dirname } from 'node:path'
import { Worker } from 'node:worker_threads'
import type { Engine } from './engine.ts'

/** An error as the database itself would give it. */
const databaseError = (code: string, message: string) => Object.assign(new Error(message), { code })

const tookTooLong = () => databaseError('57014', 'canceling statement due to statement timeout')
const hasEnded = () => databaseError('57P01', 'The database has ended, and starts again')
const diskIsFull = () => databaseError('53100', 'could not write: No space left on device')

/** What the engine needs for the next piece of its journal, and a little more. */
const NEEDED_SPACE = 32 * 1024 * 1024

function isFull(folder: string): boolean {
  const { bavail, bsize } = statfsSync(dirname(folder))
  return bavail * bsize < NEEDED_SPACE
}

interface Message {
  channel?: string
  answer?: unknown
  refusal?: { message: string; code?: string }
}

interface Question {
  resolve: (answer: unknown) => void
  reject: (refusal: Error) => void
  timer?: NodeJS.Timeout
}

/**
 * The embedded Postgres in a thread of its own: pages are served while it works, and a question without end can be ended.
 * What was answered is kept.
 */
export class EngineThread implements Engine {
  isAlive = true
  private tell = (_channel: string) => {}
  private question: Question | undefined
  /** Why it was ended. */
  private reason: Error | undefined
  private readonly thread: Worker

  private constructor(program: string, folder: string) {
    this.thread = new Worker(program, { workerData: folder })
    this.thread.on('message', (message: Message) => this.hear(message))
    this.thread.on('error', (error) => (this.reason = error))
    // Only now may another engine open the same records.
    this.thread.on('exit', () => {
      this.isAlive = false
      this.settle()?.reject(this.reason ?? (isFull(folder) ? diskIsFull() : hasEnded()))
    })
  }

  /** `program` is `thread.mjs`; the records lie in `folder`. */
  static async open(program: string, folder: string): Promise<Engine> {
    if (isFull(folder)) throw diskIsFull()
    const engine = new EngineThread(program, folder)
    await engine.answer(Infinity)
    return engine
  }

  ask: Engine['ask'] = (name, given, milliseconds) => {
    if (this.isAlive) this.thread.postMessage({ name, given })
    return this.answer(milliseconds) as never
  }

  onNotification(tell: (channel: string) => void) {
    this.tell = tell
  }

  end(reason: Error = hasEnded()) {
    this.isAlive = false
    this.reason ??= reason
    return this.thread.terminate()
  }

  private answer(milliseconds: number): Promise<unknown> {
    return new Promise((resolve, reject) => {
      if (!this.isAlive) return reject(hasEnded())
      const question: Question = { resolve, reject }
      this.question = question
      if (milliseconds === Infinity) return
      // An answer that arrived while this thread was busy is heard first.
      const end = () => this.question === question && this.end(tookTooLong())
      question.timer = setTimeout(() => setImmediate(end), milliseconds)
    })
  }

  private hear({ channel, answer, refusal }: Message) {
    if (channel) return this.tell(channel)
    const question = this.settle()
    if (!refusal) question?.resolve(answer)
    else question?.reject(Object.assign(new Error(), refusal))
  }

  /** The question that waited, which waits no more. */
  private settle(): Question | undefined {
    const { question } = this
    clearTimeout(question?.timer)
    this.question = undefined
    return question
  }
}
