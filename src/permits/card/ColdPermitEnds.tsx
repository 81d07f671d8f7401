import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { DotLine } from '@/ui/DotLine'
import { Notice } from '@/ui/Notice'
import type { Permit } from '../permitRecords'

/** Whoever sends or signs a permit for tomorrow reads that its cold permit is over by then: it can be renewed in time. */
export function ColdPermitEnds({ permit }: { permit: Permit }) {
  const { t, i18n } = useTranslation('permits')
  const { parent } = permit.links
  if (!parent?.endsBefore) return null
  return (
    <Notice tone="warning">
      <DotLine>
        {t('links.parent', { number: parent.permitNumber, status: t(`status.${parent.status}`) })}
        {t('route.until', { date: formatMoment(parent.endsBefore, i18n.language) })}
      </DotLine>
    </Notice>
  )
}
