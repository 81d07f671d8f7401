import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { Button } from '@/ui/Button'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useFields } from '@/ui/useFields'
import { maintenanceService, type AssetMaintenance } from '../maintenanceService'
import type { AssetCardProps } from './LoadedAsset'

type SettingsProps = AssetCardProps & { maintenance: AssetMaintenance }

/** Whether something is needed, as one asset says it: null follows its type. */
const NEEDS = { TYPE: null, YES: true, NO: false }
type Need = keyof typeof NEEDS

const needOf = (source: 'ASSET' | 'TYPE', isRequired: boolean): string =>
  source === 'TYPE' ? 'TYPE' : isRequired ? 'YES' : 'NO'

function useTypeName({ types, asset }: SettingsProps['file']) {
  const { i18n } = useTranslation()
  const type = types?.find(({ id }) => id === asset.typeId)
  return type ? textIn(i18n.language, type.name, type.nameAr) : '—'
}

export function AssetSettingsForm({ file, action, reload, maintenance: { settings } }: SettingsProps) {
  const { t } = useTranslation('assetPages')
  const type = useTypeName(file)
  const { calibrationIntervalDays: days, typeCalibrationIntervalDays: typeDays } = settings
  const { values, field, isUnclear } = useFields({
    inspection: needOf(settings.inspectionRequiredSource, settings.inspectionRequired),
    calibration: needOf(settings.calibrationRequiredSource, settings.calibrationRequired),
    interval: days && days !== typeDays ? String(days) : '',
    responsible: settings.calibrationResponsibleUserId ?? '',
  })
  const needs = (isTypes: boolean) => [
    {
      value: 'TYPE',
      label: t('maintenance.followType', { value: t(`maintenance.${isTypes ? 'yes' : 'no'}`) }),
    },
    { value: 'YES', label: t('maintenance.yes') },
    { value: 'NO', label: t('maintenance.no') },
  ]
  const handleSave = () =>
    action.run(
      'asset settings',
      () =>
        maintenanceService.setAssetSettings(file.asset.id, {
          inspectionRequired: NEEDS[values.inspection as Need],
          calibrationRequired: NEEDS[values.calibration as Need],
          calibrationIntervalDays: values.interval ? Number(values.interval) : null,
          calibrationResponsibleUserId: values.responsible || null,
        }),
      { failed: t('actionError'), done: reload },
    )
  return (
    <>
      <Note>{t('maintenance.settingsHint', { type })}</Note>
      <FormGrid>
        <SelectField
          {...field('inspection')}
          label={t('maintenance.inspectionRequired')}
          options={needs(settings.typeInspectionRequired)}
        />
        <SelectField
          {...field('calibration')}
          label={t('maintenance.calibrationRequired')}
          options={needs(settings.typeCalibrationRequired)}
        />
        <TextField
          {...field('interval')}
          type="number"
          label={t('maintenance.intervalDays')}
          placeholder={String(typeDays ?? '')}
          helperText={t('maintenance.intervalHint')}
        />
        <SelectField
          {...field('responsible')}
          label={t('maintenance.responsible')}
          options={optionsOf(file.people ?? [], {
            none: '—',
            current: settings.calibrationResponsibleUserId,
          })}
        />
      </FormGrid>
      <div>
        <Button
          variant="ghost"
          disabled={isUnclear}
          loading={action.busy === 'asset settings'}
          onClick={handleSave}
        >
          {t('maintenance.saveAssetSettings')}
        </Button>
      </div>
    </>
  )
}

export function TypeSettingsForm({ file, action, reload, maintenance: { settings } }: SettingsProps) {
  const { t } = useTranslation('assetPages')
  const type = useTypeName(file)
  const [isInspected, setInspected] = useState(settings.typeInspectionRequired)
  const [isCalibrated, setCalibrated] = useState(settings.typeCalibrationRequired)
  const [blocksUse, setBlocksUse] = useState(settings.calibrationBlocksUse)
  const { values, field } = useFields({ typeInterval: String(settings.typeCalibrationIntervalDays ?? '') })
  const days = Number(values.typeInterval)
  const handleSave = () =>
    action.run(
      'type settings',
      () =>
        maintenanceService.setTypeSettings(file.asset.typeId, {
          inspectionRequired: isInspected,
          calibrationRequired: isCalibrated,
          calibrationIntervalDays: isCalibrated ? days : null,
          calibrationBlocksUse: isCalibrated && blocksUse,
        }),
      { failed: t('actionError'), done: reload },
    )
  return (
    <>
      <strong>{t('maintenance.typeSettingsTitle', { type })}</strong>
      <Note>{t('maintenance.typeSettingsHint')}</Note>
      <TickField
        name="typeInspection"
        label={t('maintenance.inspectionRequired')}
        isTicked={isInspected}
        onChange={setInspected}
      />
      <TickField
        name="typeCalibration"
        label={t('maintenance.calibrationRequired')}
        isTicked={isCalibrated}
        onChange={setCalibrated}
      />
      {isCalibrated && (
        <>
          <TextField
            {...field('typeInterval')}
            type="number"
            label={t('maintenance.intervalDays')}
            required
          />
          <TickField
            name="typeBlocks"
            label={t('maintenance.blocksUseLabel')}
            isTicked={blocksUse}
            onChange={setBlocksUse}
          />
        </>
      )}
      <div>
        <Button
          variant="ghost"
          disabled={isCalibrated && !(days >= 1)}
          loading={action.busy === 'type settings'}
          onClick={handleSave}
        >
          {t('maintenance.saveTypeSettings')}
        </Button>
      </div>
    </>
  )
}
