import { useTranslation } from 'react-i18next'
import { emergencyCalls } from '@/site/emergencyCalls'
import { Modal } from '@/ui/Modal'
import { QuickReportForm } from './emergency/QuickReportForm'

interface EmergencyDialogProps {
  isOpen: boolean
  onClose: () => void
}

/** In which anybody raises the alarm. */
export function EmergencyDialog({ isOpen, onClose }: EmergencyDialogProps) {
  const { t } = useTranslation('shell')
  const isSending = emergencyCalls.useCalls().waiting.some(({ isLate }) => !isLate)
  return (
    <Modal
      size="sm"
      title={t('emergencyQuick.title')}
      isOpen={isOpen}
      onClose={() => !isSending && onClose()}
    >
      <QuickReportForm onClose={onClose} />
    </Modal>
  )
}
