/*
 * Prints a translated heading and then one badge for each gap, titled in the reader's language; a
 * gap whose effect is BLOCK gets the REJECTED status, and one that is only shown gets PENDING.
 */
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { StatusBadge } from '@/ui/StatusBadge'
import type { RequirementGap } from '../workerRecords'

/** Which requirements a worker does not meet: red ones stop permits. */
export function RequirementGaps({ gaps }: { gaps: RequirementGap[] }) {
  const { t, i18n } = useTranslation('workforce')
  return (
    <>
      {t('workers.gaps')}:{' '}
      {gaps.map(({ requirementId, titleEn, titleAr, effect }) => (
        <StatusBadge key={requirementId} status={effect === 'BLOCK' ? 'REJECTED' : 'PENDING'}>
          {textIn(i18n.language, titleEn, titleAr)}
        </StatusBadge>
      ))}
    </>
  )
}
