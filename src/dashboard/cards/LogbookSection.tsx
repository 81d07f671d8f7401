import { useTranslation } from 'react-i18next'
import { OpenLink } from './OpenLink'
import type { ShiftHandover } from './sectionsService'
import { ShiftHandoverLines } from './ShiftHandoverLines'

export function LogbookSection({ logbook }: { logbook: ShiftHandover | null }) {
  const { t } = useTranslation('dashboard')
  return (
    <>
      {logbook ? <ShiftHandoverLines handover={logbook} /> : <p>{t('sec.noLogbook')}</p>}
      <OpenLink page="/shift-logbook" />
    </>
  )
}
