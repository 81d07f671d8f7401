/*
 * Shows how often an asset is inspected and lets the user set it. The file's schedule has three
 * states: missing, which hides the card, 'NONE', which shows an empty form, and a schedule, which
 * fills the form in.
 */
import { useTranslation } from 'react-i18next'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { FormGrid } from '@/ui/FormGrid'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useChanges } from '@/ui/useChanges'
import { INSPECTION_FREQUENCIES, type InspectionFrequency, type InspectionSchedule } from '../assetRecords'
import { assetService } from '../assetService'
import type { AssetCardProps } from './LoadedAsset'

function ScheduleForm({
  file,
  action,
  reload,
  known,
}: AssetCardProps & { known: InspectionSchedule | null }) {
  const { t } = useTranslation('assetPages')
  const { values, isChanged, field, forget } = useChanges({
    frequency: (known?.frequency ?? '') as string,
    customDays: String(known?.customIntervalDays ?? ''),
  })
  const isCustom = values.frequency === 'CUSTOM'
  // An empty field gives 0 and no number gives NaN; both fail the check days >= 1 that a custom
  // frequency needs before it can be saved.
  const days = Number(values.customDays)
  // Days count only with CUSTOM: 45 is sent as 45, but after a switch to another frequency null is
  // sent, even though the hidden field still holds 45.
  const handleSave = () =>
    action.run(
      'schedule',
      () =>
        assetService.setSchedule(
          file.asset.id,
          values.frequency as InspectionFrequency,
          isCustom ? days : null,
        ),
      {
        failed: t('actionError'),
        // The entries go only after the reload, so the form does not fall back to the old schedule
        // in between.
        done: async () => {
          await reload()
          forget()
        },
      },
    )
  // The dash can be picked but not saved, since an empty frequency disables the button.
  return (
    <>
      <FormGrid>
        <SelectField
          {...field('frequency')}
          label={t('detail.frequency')}
          options={[
            { value: '', label: '—' },
            ...INSPECTION_FREQUENCIES.map((value) => ({ value, label: t(`frequency.${value}`) })),
          ]}
        />
        {isCustom && <TextField {...field('customDays')} type="number" label={t('detail.customDays')} />}
      </FormGrid>
      <ButtonRow>
        <SaveButton
          variant="ghost"
          isChanged={isChanged}
          disabled={!values.frequency || (isCustom && !(days >= 1))}
          loading={action.busy === 'schedule'}
          onClick={handleSave}
        >
          {t('detail.saveSchedule')}
        </SaveButton>
      </ButtonRow>
    </>
  )
}

/** How often the asset is inspected. */
export function ScheduleCard(props: AssetCardProps) {
  const { t } = useTranslation('assetPages')
  const { schedule } = props.file
  if (!schedule) return null
  // From here on null means that there is no schedule, which the form and the summary both
  // understand.
  const known = schedule === 'NONE' ? null : schedule
  const { frequency, customIntervalDays, scope } = known ?? {}
  const text = frequency ? t(`frequency.${frequency}`) : t('detail.noSchedule')
  // Custom days come before the name of the frequency, so 45 days read as a number of days and not
  // as the word for CUSTOM.
  const every = customIntervalDays ? t('maintenance.everyDays', { count: customIntervalDays }) : text
  return (
    <Card folds="closed" title={t('detail.scheduleTitle')} summary={every}>
      <p>
        <DotLine>
          {every}
          {scope === 'TYPE' && t('detail.scheduleFromType')}
        </DotLine>
      </p>
      <ScheduleForm {...props} known={known} />
    </Card>
  )
}
