import { withLatinDigits } from '@/ui/typedNumber'
import type { Worker } from '../workerRecords'

interface CardCode {
  /** That of the card, from which the backend knows the worker. */
  qrToken?: string
  workerId?: string
}

const codeIn = (typed: string) => withLatinDigits(typed).trim().toLowerCase()

/** Whose card it is, from what a camera read or somebody typed: a card's link, its code alone, or a worker's number. */
export function matchCardCode(text: string, workers: Worker[]): CardCode | null {
  const qrToken = /[0-9a-f]{32}/i.exec(text)?.[0]
  if (qrToken) return { qrToken }
  const code = codeIn(text)
  const worker = workers.find(({ workerCode }) => workerCode && codeIn(workerCode) === code)
  return worker ? { workerId: worker.id } : null
}
