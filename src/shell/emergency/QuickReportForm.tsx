import type { FormEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useFailure } from '@/core/useFailure'
import { useEmergencyReport } from '@/site/useEmergencyReport'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { Stack } from '@/ui/Stack'
import { Textarea } from '@/ui/Textarea'
import styles from './EmergencyQuickReport.module.css'

export function QuickReportForm({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation(['shell', 'common'])
  const { text, description, setDescription, isSending, isUnheard, isReported, report } = useEmergencyReport()
  const [error, setError] = useFailure()
  const navigate = useNavigate()
  const { profile } = useAuth()

  function handleSubmit(event: FormEvent) {
    event.preventDefault()
    setError(text ? '' : t('emergencyQuick.descriptionRequired'))
    if (text) void report()
  }

  function handleNumbers() {
    onClose()
    void navigate('/emergency#numbers')
  }

  if (isReported) {
    return (
      <>
        <p role="status">{t('emergencyQuick.successMessage')}</p>
        <Stack>
          <Button fullWidth onClick={handleNumbers}>
            {t('emergencyQuick.numbers')}
          </Button>
          <Button fullWidth variant="ghost" onClick={onClose}>
            {t('common:close')}
          </Button>
        </Stack>
      </>
    )
  }
  return (
    <form noValidate onSubmit={handleSubmit}>
      {/* Whoever works for two organisations has to see whom they alarm. */}
      <p className={styles.organization}>
        <bdi>{profile?.organizationName}</bdi>
      </p>
      <p className={styles.hint}>{t('emergencyQuick.hint')}</p>
      <Textarea
        maxLength={1000}
        name="emergencyDescription"
        rows={3}
        autoFocus
        aria-label={t('emergencyQuick.descriptionPlaceholder')}
        placeholder={t('emergencyQuick.descriptionPlaceholder')}
        value={description}
        disabled={isSending}
        onChange={({ target }) => setDescription(target.value)}
      />
      <ErrorMessage>{error}</ErrorMessage>
      <Stack>
        {isUnheard && <Notice tone="danger" title={t('emergencyQuick.submitError')} />}
        <Button type="submit" variant="danger" fullWidth loading={isSending}>
          {t('emergencyQuick.submitAction')}
        </Button>
      </Stack>
    </form>
  )
}
