import { BellOff } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { formatMoment } from '@/core/formatMoment'
import { useOnlineStatus } from '@/core/useOnlineStatus'
import { Banner } from '../banners/Banner'
import { AlarmLayer } from './AlarmLayer'
import { useEmergencies } from './useEmergencies'

/** Covers everything, and sounds, while an emergency is not acknowledged. */
export function EmergencyAlarm() {
  const { t, i18n } = useTranslation('shell')
  const { items, acknowledge, deafSince } = useEmergencies(useAuth().profile?.id)
  const isOnline = useOnlineStatus()
  const [newest] = items
  return (
    <>
      {/* A device that knows of no connection says so by itself. */}
      {isOnline && deafSince && (
        <Banner tone="danger" icon={BellOff}>
          {t('emergencyAlarm.unheard', { time: formatMoment(deafSince, i18n.language) })}
        </Banner>
      )}
      {newest && <AlarmLayer newest={newest} others={items.length - 1} acknowledge={acknowledge} />}
    </>
  )
}
