import { codeText } from '@/core/codeText'
import type { EngineeringResult } from './record'

type Judged = Pick<EngineeringResult, 'status' | 'result'>

/** What a run came to. What carries more than it may has failed, also where an assumed value asks for a review. */
export const verdictOf = ({ status, result }: Judged) =>
  Number(result?.marginKg ?? 0) < 0 ? 'FAIL' : String(result?.check ?? status)

const isTooMuch = (judged: Judged) => ['FAIL', 'ABOVE_LIMIT'].includes(verdictOf(judged))

/** The badge of a result. What is overloaded is a danger, whatever else is still to be reviewed. */
export function resultBadge(judged: Judged) {
  if (isTooMuch(judged)) return 'REJECTED'
  if (judged.status === 'VALID') return 'VALID'
  return judged.status === 'REVIEW_REQUIRED' ? 'PENDING' : 'REJECTED'
}

/** What the badge says. The status VALID means that the numbers could be used, not that the sling holds. */
export const resultText = (judged: Judged) =>
  codeText('engineering', 'status', isTooMuch(judged) ? 'FAIL' : judged.status)
