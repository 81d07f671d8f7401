import { useAuth } from '@/core/auth'
import { AlarmLayer } from './AlarmLayer'
import { useEmergencies } from './useEmergencies'

/** Covers everything, and sounds, while an emergency is not acknowledged. */
export function EmergencyAlarm() {
  const { items, acknowledge } = useEmergencies(useAuth().profile?.id)
  const [newest] = items
  return newest && <AlarmLayer newest={newest} others={items.length - 1} acknowledge={acknowledge} />
}
