import { Siren } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import styles from './EmergencyButton.module.css'

/** Takes the place of the page's own red button, which a tool covers. */
export function EmergencyButton({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation('shell')
  return (
    <Button variant="danger" className={styles.button} onClick={onPress}>
      <Siren size={20} aria-hidden />
      {t('emergencyQuick.action')}
    </Button>
  )
}
