/*
 * Shows who refused or returned a permit, and their note, as long as no approval has followed.
 */
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { Notice } from '@/ui/Notice'
import type { Permit } from '../permitRecords'

/** Why the last round ended: whoever signs the next one reads it. */
export function TurnedDown({ permit: { status, route } }: { permit: Permit }) {
  const { t } = useTranslation('permits')
  if (!['DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'REJECTED'].includes(status)) return null
  // An undecided step is passed over: RETURNED followed by an open one still shows the return,
  // REJECTED followed by APPROVED shows nothing.
  const decided = route.findLast(({ decision }) =>
    ['APPROVED', 'RETURNED', 'REJECTED'].includes(decision ?? ''),
  )
  if (!decided || decided.decision === 'APPROVED') return null
  return (
    <Notice
      tone={status === 'REJECTED' ? 'danger' : 'warning'}
      title={t(decided.decision === 'REJECTED' ? 'life.rejectedBy' : 'life.returnedBy', {
        name: decided.assigneeName,
      })}
    >
      <TranslatedText text={decided.note} />
    </Notice>
  )
}
