/*
 * Edits for how many days evidence is kept and whether the worker notice is acknowledged, and
 * shows the data region, which cannot be changed here. The fields start from the settings, and
 * saving sends both values together, even if only one was edited. Anyone but the owner sees the
 * same values in disabled fields, with a hint in place of the button.
 */
import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { type PrivacySettings, safetyRecordsService } from '@/registers/safetyRecordsService'
import { ButtonRow } from '@/ui/ButtonRow'
import { Stack } from '@/ui/Stack'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { SaveButton } from '@/ui/SaveButton'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useChanges } from '@/ui/useChanges'

interface RetentionCardProps {
  /** Null until they have been read: nothing is saved over what nobody has seen. */
  settings: PrivacySettings | null
  isOwner: boolean
  /**
   * Handed in by the parent, so busy may hold another action's key; only 'settings' makes this
   * card's button load.
   */
  action: ReturnType<typeof useAction>
  onSaved: () => Promise<unknown>
}

/** For how long evidence is kept, and where. */
export function RetentionCard({ settings, isOwner, action, onSaved }: RetentionCardProps) {
  const { t } = useTranslation('records')
  // Until the settings are read the field shows 730. Once they are read, a period of null shows as
  // an empty field instead, so the placeholder number is not taken for a stored one.
  const { values, changes, isChanged, field, tick, forget } = useChanges({
    retention: String(settings ? (settings.evidenceRetentionDays ?? '') : 730),
    notice: settings?.workerNoticeAcknowledged ?? false,
  })

  function handleSave() {
    // An empty field parses to NaN and is sent as null, the value for which the card shows its
    // note about a missing period. '30' is sent as 30.
    const days = Number.parseInt(values.retention, 10)
    return action.run(
      'settings',
      () =>
        safetyRecordsService.setPrivacySettings({
          evidenceRetentionDays: Number.isNaN(days) ? null : days,
          workerNoticeAcknowledged: values.notice,
        }),
      {
        failed: t('privacy.saveError'),
        done: async () => {
          // The reload has to finish before the edits are dropped. In the other order the fields
          // would fall back on the old settings until the new ones arrived.
          await onSaved()
          forget()
        },
      },
    )
  }

  return (
    <Card title={t('privacy.settingsTitle')}>
      <Stack>
        <FormGrid>
          <TextField
            {...field('retention')}
            type="number"
            label={t('privacy.retentionLabel')}
            disabled={!isOwner}
          />
          <TextField
            name="region"
            label={t('privacy.residencyLabel')}
            value={settings?.dataResidencyRegion ?? ''}
            disabled
            onChange={() => {}}
          />
        </FormGrid>
        {settings && settings.evidenceRetentionDays === null && !changes.retention && (
          <Note>{t('privacy.retentionMissing')}</Note>
        )}
        <TickField {...tick('notice')} label={t('privacy.noticeAcknowledgedLabel')} disabled={!isOwner} />
        {isOwner ? (
          <ButtonRow>
            <SaveButton
              isChanged={isChanged}
              disabled={!settings}
              loading={action.busy === 'settings'}
              onClick={handleSave}
            />
          </ButtonRow>
        ) : (
          settings && <Note>{t('privacy.ownerOnlyHint')}</Note>
        )}
      </Stack>
    </Card>
  )
}
