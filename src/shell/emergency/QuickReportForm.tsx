import { useState, type FormEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { withPatience } from '@/core/patience'
import { fail } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { safetyRecordsService } from '@/registers/safetyRecordsService'
import { Button } from '@/ui/Button'
import { Textarea } from '@/ui/Textarea'
import styles from './EmergencyQuickReport.module.css'

/** Whoever gets no answer has to call for help in another way, and be told so. */
const PATIENCE_MS = 20_000

interface QuickReportFormProps {
  onSending: (isSending: boolean) => void
  onClose: () => void
}

export function QuickReportForm({ onSending, onClose }: QuickReportFormProps) {
  const { t } = useTranslation(['shell', 'common'])
  const { run, busy, error, setError } = useAction()
  const [description, setDescription] = useState('')
  const [isReported, setReported] = useState(false)

  async function handleSubmit(event: FormEvent) {
    event.preventDefault()
    if (!description.trim()) return setError(t('emergencyQuick.descriptionRequired'))
    onSending(true)
    const report = async () =>
      (await withPatience(safetyRecordsService.reportEmergency(description.trim()), PATIENCE_MS)) ?? fail('')
    await run('report', report, {
      failed: t('emergencyQuick.submitError'),
      done: () => setReported(true),
    })
    onSending(false)
  }

  if (isReported) {
    return (
      <>
        <p role="status">{t('emergencyQuick.successMessage')}</p>
        <Button fullWidth onClick={onClose}>
          {t('common:close')}
        </Button>
      </>
    )
  }
  return (
    <form noValidate onSubmit={handleSubmit}>
      <p className={styles.hint}>{t('emergencyQuick.hint')}</p>
      <Textarea
        maxLength={1000}
        name="emergencyDescription"
        rows={3}
        autoFocus
        aria-label={t('emergencyQuick.descriptionPlaceholder')}
        placeholder={t('emergencyQuick.descriptionPlaceholder')}
        value={description}
        disabled={busy !== null}
        onChange={({ target }) => setDescription(target.value)}
      />
      <ErrorMessage>{error}</ErrorMessage>
      <Button type="submit" variant="danger" fullWidth loading={busy !== null}>
        {t('emergencyQuick.submitAction')}
      </Button>
    </form>
  )
}
