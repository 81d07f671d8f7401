import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAction } from '@/core/useAction'
import { type PrivacySettings, safetyRecordsService } from '@/registers/safetyRecordsService'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Stack } from '@/ui/Stack'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'

interface RetentionCardProps {
  /** Null until they have been read: nothing is saved over what nobody has seen. */
  settings: PrivacySettings | null
  isOwner: boolean
  onFailure: (text: string) => void
}

/** For how long evidence is kept, and where. */
export function RetentionCard({ settings, isOwner, onFailure }: RetentionCardProps) {
  const { t } = useTranslation(['records', 'common'])
  const { run, busy } = useAction()
  const [changes, setChanges] = useState<{ days?: string; isTold?: boolean }>({})
  const stored = settings ? (settings.evidenceRetentionDays ?? '') : 730
  const days = changes.days ?? String(stored)
  const isTold = changes.isTold ?? settings?.workerNoticeAcknowledged ?? false

  async function save() {
    onFailure('')
    const wholeDays = Number.parseInt(days, 10)
    let message = ''
    await run('settings', async () => {
      const result = await safetyRecordsService.setPrivacySettings({
        evidenceRetentionDays: Number.isNaN(wholeDays) ? null : wholeDays,
        workerNoticeAcknowledged: isTold,
      })
      if (!result.success) message = result.message || t('privacy.saveError')
      return result
    })
    onFailure(message)
  }

  return (
    <Card title={t('privacy.settingsTitle')}>
      <Stack>
        <FormGrid>
          <TextField
            name="retention"
            type="number"
            label={t('privacy.retentionLabel')}
            value={days}
            disabled={!isOwner}
            onChange={({ target }) => setChanges((before) => ({ ...before, days: target.value }))}
          />
          <TextField
            name="region"
            label={t('privacy.residencyLabel')}
            value={settings?.dataResidencyRegion ?? ''}
            disabled
            onChange={() => {}}
          />
        </FormGrid>
        {settings && settings.evidenceRetentionDays === null && !changes.days && (
          <Note>{t('privacy.retentionMissing')}</Note>
        )}
        <TickField
          name="notice"
          label={t('privacy.noticeAcknowledgedLabel')}
          isTicked={isTold}
          disabled={!isOwner}
          onChange={(isTicked) => setChanges((before) => ({ ...before, isTold: isTicked }))}
        />
        {isOwner ? (
          <ButtonRow>
            <Button sends disabled={!settings} loading={busy === 'settings'} onClick={() => void save()}>
              {t('common:save')}
            </Button>
          </ButtonRow>
        ) : (
          settings && <Note>{t('privacy.ownerOnlyHint')}</Note>
        )}
      </Stack>
    </Card>
  )
}
