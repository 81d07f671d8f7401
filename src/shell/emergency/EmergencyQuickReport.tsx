import { Siren } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { emergencyCalls } from '@/site/emergencyCalls'
import { IconButton } from '@/ui/IconButton'
import { Modal } from '@/ui/Modal'
import styles from './EmergencyQuickReport.module.css'
import { QuickReportForm } from './QuickReportForm'

/** The red button with which anybody raises the alarm. */
export function EmergencyQuickReport() {
  const { t } = useTranslation('shell')
  const [isOpen, setOpen] = useState(false)
  const isSending = emergencyCalls.useCalls().waiting.some(({ isLate }) => !isLate)
  return (
    <>
      <IconButton label={t('emergencyQuick.action')} className={styles.trigger} onClick={() => setOpen(true)}>
        <Siren size={20} aria-hidden />
      </IconButton>
      <Modal
        size="sm"
        title={t('emergencyQuick.title')}
        isOpen={isOpen}
        onClose={() => !isSending && setOpen(false)}
      >
        <QuickReportForm onClose={() => setOpen(false)} />
      </Modal>
    </>
  )
}
