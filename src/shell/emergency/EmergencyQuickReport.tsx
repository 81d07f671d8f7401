import { Siren } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IconButton } from '@/ui/IconButton'
import { EmergencyDialog } from '../EmergencyDialog'
import styles from './EmergencyQuickReport.module.css'

/** The red button with which anybody raises the alarm. */
export function EmergencyQuickReport() {
  const { t } = useTranslation('shell')
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <IconButton label={t('emergencyQuick.action')} className={styles.trigger} onClick={() => setOpen(true)}>
        <Siren size={20} aria-hidden />
      </IconButton>
      <EmergencyDialog isOpen={isOpen} onClose={() => setOpen(false)} />
    </>
  )
}
