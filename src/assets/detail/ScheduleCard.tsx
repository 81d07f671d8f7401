import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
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
  const { values, field } = useFields({
    frequency: (known?.frequency ?? '') as string,
    customDays: String(known?.customIntervalDays ?? ''),
  })
  const isCustom = values.frequency === 'CUSTOM'
  const days = Number(values.customDays)
  const handleSave = () =>
    action.run(
      'schedule',
      () =>
        assetService.setSchedule(
          file.asset.id,
          values.frequency as InspectionFrequency,
          isCustom ? days : null,
        ),
      { failed: t('actionError'), done: reload },
    )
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
      <div>
        <Button
          sends
          variant="ghost"
          disabled={!values.frequency || (isCustom && !(days >= 1))}
          loading={action.busy === 'schedule'}
          onClick={handleSave}
        >
          {t('detail.saveSchedule')}
        </Button>
      </div>
    </>
  )
}

/** How often the asset is inspected. */
export function ScheduleCard(props: AssetCardProps) {
  const { t } = useTranslation('assetPages')
  const { schedule } = props.file
  if (!schedule) return null
  const known = schedule === 'NONE' ? null : schedule
  const { frequency, customIntervalDays, scope } = known ?? {}
  const text = frequency ? t(`frequency.${frequency}`) : t('detail.noSchedule')
  const every = customIntervalDays ? t('maintenance.everyDays', { count: customIntervalDays }) : text
  return (
    <Card folds="closed" title={t('detail.scheduleTitle')} summary={every}>
      <p>
        <DotLine>
          {every}
          {scope === 'TYPE' && t('detail.scheduleFromType')}
        </DotLine>
      </p>
      <ScheduleForm key={`${frequency} ${customIntervalDays}`} {...props} known={known} />
    </Card>
  )
}
