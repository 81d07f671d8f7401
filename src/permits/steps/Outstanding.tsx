import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { Notice } from '@/ui/Notice'
import type { Permit } from '../permitRecords'

/** What is left to do, as whoever handed the work back, or took it over, has last written. An empty field ends nothing. */
export function Outstanding({ permit: { handback, handovers } }: { permit: Permit }) {
  const { t } = useTranslation('permits')
  const outstandingActions = [...handovers, handback]
    .map((told) => told?.outstandingActions)
    .findLast(Boolean)
  return (
    outstandingActions && (
      <Notice tone="warning" title={t('form.outstanding')}>
        <TranslatedText text={outstandingActions} />
      </Notice>
    )
  )
}
