import { useTranslation } from 'react-i18next'
import { StatusBadge } from '@/ui/StatusBadge'
import { OpenLink } from './OpenLink'
import styles from './sections.module.css'
import type { ShiftHandover } from './sectionsService'

function Handover({ handover }: { handover: ShiftHandover }) {
  const { t } = useTranslation('dashboard')
  const { status, shiftDate, outgoing, incoming, permitsWorking, controlFailures, notes } = handover
  return (
    <>
      <p>
        <StatusBadge status={status === 'ACKNOWLEDGED' ? 'VALID' : 'PENDING'}>
          {t(`sec.logbookSt.${status}`)}
        </StatusBadge>{' '}
        {[
          shiftDate,
          incoming ? `${outgoing} → ${incoming}` : outgoing,
          t('sec.logbookPermits', { count: permitsWorking }),
          controlFailures && t('sec.logbookFailures', { count: controlFailures }),
        ]
          .filter(Boolean)
          .join(' · ')}
      </p>
      {notes && <p className={styles.secondary}>{notes}</p>}
    </>
  )
}

export function LogbookSection({ logbook }: { logbook: ShiftHandover | null }) {
  const { t } = useTranslation('dashboard')
  return (
    <>
      {logbook ? <Handover handover={logbook} /> : <p>{t('sec.noLogbook')}</p>}
      <OpenLink page="/shift-logbook" />
    </>
  )
}
