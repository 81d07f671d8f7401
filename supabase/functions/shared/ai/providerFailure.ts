import { Refusal } from '../backend.ts'

const PASSING = ['OVERLOADED', 'RATE_LIMITED', 'SERVER', 'NETWORK']

type FailureKind =
  | 'OVERLOADED'
  | 'RATE_LIMITED'
  | 'QUOTA_EXCEEDED'
  | 'AUTH'
  | 'INVALID_MODEL'
  | 'BAD_REQUEST'
  | 'BLOCKED'
  | 'SERVER'
  | 'NETWORK'
  | 'EMPTY_RESPONSE'
  | 'INVALID_OUTPUT'

/** Why a provider gave no usable answer, in its own words. The screens explain the kind. */
export class ProviderFailure extends Refusal {
  constructor(
    readonly kind: FailureKind,
    message: string,
  ) {
    super(message, `AI_${kind}`)
  }

  /** Whether the same question may well be answered a moment later. */
  get isPassing() {
    return PASSING.includes(this.kind)
  }
}

const BY_STATUS: Record<number, FailureKind> = {
  401: 'AUTH',
  402: 'QUOTA_EXCEEDED',
  403: 'AUTH',
  404: 'INVALID_MODEL',
  429: 'RATE_LIMITED',
  503: 'OVERLOADED',
  529: 'OVERLOADED',
}

/** Providers answer the same status for different troubles; their words tell them apart. */
export function kindOfFailure(status: number, words: string): FailureKind {
  if (status < 500 && /insufficient_quota|credit balance|billing|exceeded your current quota/i.test(words)) {
    return 'QUOTA_EXCEEDED'
  }
  if (status === 400 && /api.?key/i.test(words)) return 'AUTH'
  if (status === 400 && /model/i.test(words) && /not (found|exist|supported|a valid)/i.test(words)) {
    return 'INVALID_MODEL'
  }
  return BY_STATUS[status] ?? (status >= 500 ? 'SERVER' : 'BAD_REQUEST')
}
