import type { EngineeringResult } from './record'

type Judged = Pick<EngineeringResult, 'status' | 'result'>

const isTooMuch = ({ result }: Judged) =>
  result !== null &&
  (result.check === 'FAIL' || result.check === 'ABOVE_LIMIT' || Number(result.utilization ?? 0) > 1)

/** The badge of a result. What is overloaded is a danger, whatever else is still to be reviewed. */
export function resultBadge(judged: Judged) {
  if (isTooMuch(judged)) return 'REJECTED'
  if (judged.status === 'VALID') return 'VALID'
  return judged.status === 'REVIEW_REQUIRED' ? 'PENDING' : 'REJECTED'
}
