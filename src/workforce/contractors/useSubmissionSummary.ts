/*
 * Builds a function that turns a portal submission into short texts to display, with codes, dates
 * and counts worded through the translations. The kind of the submission picks the parts; blank
 * ones are then dropped and the rest become strings, because the payload's fields have no
 * dependable type.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatShortDate } from '@/core/formatShortDate'
import type { PortalSubmission } from '@/core/portalService'

const ofKind = (group: 'registers' | 'workforce', code: unknown) =>
  codeText(group, group === 'registers' ? 'contractors.docs.kinds' : 'cred.kinds', String(code ?? ''))

/** What a contractor sent, part by part. */
export function useSubmissionSummary() {
  const { t, i18n } = useTranslation(['registers', 'workforce'])

  return ({ kind, payload, workerName }: PortalSubmission) => {
    // Stays false without a date, and the filter at the end then removes it.
    const expires =
      typeof payload.expiresAt === 'string' &&
      payload.expiresAt !== '' &&
      t('contractors.portal.expires', { date: formatShortDate(payload.expiresAt, i18n.language) })
    const answers = Object.values((payload.answers ?? {}) as object)
    // Answers of YES, YES and NO give yes 2, partial 0 and no 1.
    const count = (wanted: string) => answers.filter((answer) => answer === wanted).length
    // The entries are functions so that just the parts of the submission's own kind are worked
    // out.
    const parts = {
      DOCUMENT: () => [ofKind('registers', payload.kind), payload.name, expires],
      WORKER: () => [
        payload.fullName,
        payload.jobTitle,
        payload.workerCode,
        payload.phone,
        payload.nationalId,
      ],
      CREDENTIAL: () => [workerName, ofKind('workforce', payload.kind), payload.name, expires],
      PREQUALIFICATION: () => [
        t('contractors.portal.answers', { yes: count('YES'), partial: count('PARTIAL'), no: count('NO') }),
      ],
    }
    return parts[kind]().filter(Boolean).map(String)
  }
}
