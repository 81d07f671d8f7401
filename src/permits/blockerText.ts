import i18next from 'i18next'
import { apart } from '@/core/apart'
import { codeText } from '@/core/codeText'
import { isArabic } from '@/core/translations'
import { listInRefusal } from './listInRefusal'
import type { PermitBlocker } from './permitRecords'

/** The namespaces that a page fetches before it describes blockers. */
export const BLOCKER_TEXTS = ['permits', 'registers', 'assets'] as const

const statusText = (code: string, status: string) =>
  code.startsWith('CONTRACTOR')
    ? codeText('registers', 'contractors.statuses', status)
    : codeText('assets', 'status', status)

/** What stands in a permit's way, in the reader's language. */
export function blockerText(blocker: PermitBlocker): string {
  const { code, name = '', status, count = 0, kind, contractor = '', names = [], roles = [] } = blocker
  const inArabic = isArabic(i18next.language)
  // A better qualification would not help whoever may not work at all.
  const isBarred = code === 'WORKER_NOT_COMPETENT' && (status === 'UNFIT' || status === 'BARRED')
  const group = status === 'CHANGED' ? 'approvedAgain' : 'blocker'
  const key = isBarred ? `mayNotWork.${status}` : `${group}.${code}`
  return i18next.t(`permits:${key}` as 'permits:blocker.SIGNOFF_MISSING', {
    name: apart(name),
    status: status ? statusText(code, status) : '',
    count,
    kind: kind ? codeText('registers', 'contractors.docs.kinds', kind) : '',
    contractor: apart(contractor),
    names: ((inArabic && blocker.namesAr) || names).map(apart).join('، '),
    roles: roles.map((role) => codeText('permits', 'signoff', role)).join('، '),
    requirement: (inArabic ? blocker.requirementAr : blocker.requirementEn) ?? '',
  })
}

const actionText = (action: string) => {
  const text = codeText('permits', 'act', action)
  return text === action ? codeText('permits', 'route.act', action) : text
}

/** A refused step in one line: what stands in its way, or the refusal itself. */
export function describeRefusal(refusal: string): string {
  const blockers = listInRefusal<PermitBlocker>(refusal)
  if (!blockers) {
    // Codes would stand within the sentence.
    return refusal.replace(/^(A )(\w+)( PERMIT CANNOT BE MOVED BY )(\w+)/, (whole, a, status, by, action) =>
      isArabic(i18next.language)
        ? [a, codeText('permits', 'status', status), by, actionText(action)].join('')
        : whole.replaceAll('_', ' '),
    )
  }
  return `${i18next.t('permits:blocked')}: ${blockers.map(blockerText).join(' · ')}`
}
