/*
 * Holds two forms over the same settings: one for what a single asset says for itself, one for
 * what its type says. Each compares the entries with the loaded settings and builds a request from
 * the changes, so that untouched answers are mostly left out. Both run through the shared action
 * under keys of their own, then reload and drop the entries. The two meet in the value TYPE, with
 * which an asset gives up its own answer and follows its type.
 */
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { optionsOf } from '@/ui/optionsOf'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useChanges } from '@/ui/useChanges'
import { maintenanceService, type AssetMaintenance } from '../maintenanceService'
import type { AssetCardProps } from './LoadedAsset'

type SettingsProps = AssetCardProps & { maintenance: AssetMaintenance }

/** Whether something is needed, as one asset says it: null follows its type. */
const NEEDS = { TYPE: null, YES: true, NO: false }
type Need = keyof typeof NEEDS

/**
 * The source is looked at first: from TYPE the choice is 'TYPE' whether or not the thing is
 * required, and only an asset's own answer becomes 'YES' or 'NO'. NEEDS turns the choice back into
 * what is saved.
 */
const needOf = (source: 'ASSET' | 'TYPE', isRequired: boolean): string =>
  source === 'TYPE' ? 'TYPE' : isRequired ? 'YES' : 'NO'

function useTypeName({ types, asset }: SettingsProps['file']) {
  const { i18n } = useTranslation()
  const type = types?.find(({ id }) => id === asset.typeId)
  // A dash stands in when the types are missing from the file or none has the asset's typeId.
  return type ? textIn(i18n.language, type.name, type.nameAr) : '—'
}

export function AssetSettingsForm({ file, action, reload, maintenance: { settings } }: SettingsProps) {
  const { t } = useTranslation('assetPages')
  const type = useTypeName(file)
  const { calibrationIntervalDays: days, typeCalibrationIntervalDays: typeDays } = settings
  // The interval is filled in only where it differs from the type's: 90 days against the type's
  // 365 gives '90', while 365 against 365 gives an empty field with 365 as its placeholder.
  const { values, field, changes, isChanged, forget } = useChanges({
    inspection: needOf(settings.inspectionRequiredSource, settings.inspectionRequired),
    calibration: needOf(settings.calibrationRequiredSource, settings.calibrationRequired),
    interval: days && days !== typeDays ? String(days) : '',
    responsible: settings.calibrationResponsibleUserId ?? '',
  })
  // The first option names the type's current answer, so that one sees what following it comes to.
  const needs = (isTypes: boolean) => [
    {
      value: 'TYPE',
      label: t('maintenance.followType', { value: t(`maintenance.${isTypes ? 'yes' : 'no'}`) }),
    },
    { value: 'YES', label: t('maintenance.yes') },
    { value: 'NO', label: t('maintenance.no') },
  ]
  // The checks look at the chosen words and not at what NEEDS makes of them, because null and
  // false are answers that must be sent: picking 'TYPE' sends null, picking 'NO' sends false. A
  // filled interval is sent only if it changed. The responsible person is compared with undefined
  // because an empty string is a change too: it clears the person and is sent as null.
  const handleSave = () =>
    action.run(
      'asset settings',
      () =>
        maintenanceService.setAssetSettings(file.asset.id, {
          ...(changes.inspection && { inspectionRequired: NEEDS[changes.inspection as Need] }),
          ...(changes.calibration && { calibrationRequired: NEEDS[changes.calibration as Need] }),
          // An empty field follows the type, also where the asset has had the same days of its own.
          ...(values.interval
            ? changes.interval && { calibrationIntervalDays: Number(changes.interval) }
            : { calibrationIntervalDays: null }),
          ...(changes.responsible !== undefined && {
            calibrationResponsibleUserId: changes.responsible || null,
          }),
        }),
      {
        failed: t('actionError'),
        // Reloading first lets the form fall back to the saved settings, not to the ones from
        // before.
        done: async () => {
          await reload()
          forget()
        },
      },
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
      <ButtonRow>
        <SaveButton
          variant="ghost"
          isChanged={isChanged}
          loading={action.busy === 'asset settings'}
          onClick={handleSave}
        >
          {t('maintenance.saveAssetSettings')}
        </SaveButton>
      </ButtonRow>
    </>
  )
}

/**
 * Saves under the asset's typeId, so the change also reaches other assets that follow this type.
 */
export function TypeSettingsForm({ file, action, reload, maintenance: { settings } }: SettingsProps) {
  const { t } = useTranslation('assetPages')
  const type = useTypeName(file)
  const { values, changes, isChanged, field, tick, forget } = useChanges({
    inspectionRequired: settings.typeInspectionRequired,
    calibrationRequired: settings.typeCalibrationRequired,
    calibrationBlocksUse: settings.calibrationBlocksUse,
    typeInterval: String(settings.typeCalibrationIntervalDays ?? ''),
  })
  const { calibrationRequired, calibrationBlocksUse, typeInterval } = values
  // Splits the changes in two, because inspection is saved by itself while the calibration fields
  // go together.
  const { inspectionRequired, ...calibration } = changes
  // An empty field gives 0 and text that is no number gives NaN. The button's check !(days >= 1)
  // catches both, where days < 1 would let NaN through. It applies only while calibration is
  // ticked, so the hidden field cannot block a save.
  const days = Number(typeInterval)
  // One changed calibration field sends all three. Unticking calibration for a type with 365 days
  // that blocks use sends false, null and false, so no interval or block stays behind. If only the
  // inspection tick changed, inspectionRequired goes alone.
  const handleSave = () =>
    action.run(
      'type settings',
      () =>
        maintenanceService.setTypeSettings(file.asset.typeId, {
          ...(inspectionRequired !== undefined && { inspectionRequired }),
          // Without calibration the others mean nothing.
          ...(Object.keys(calibration).length > 0 && {
            calibrationRequired,
            calibrationIntervalDays: calibrationRequired ? days : null,
            calibrationBlocksUse: calibrationRequired && calibrationBlocksUse,
          }),
        }),
      {
        failed: t('actionError'),
        done: async () => {
          await reload()
          forget()
        },
      },
    )
  return (
    <>
      <strong>{t('maintenance.typeSettingsTitle', { type })}</strong>
      <Note>{t('maintenance.typeSettingsHint')}</Note>
      <TickField {...tick('inspectionRequired')} label={t('maintenance.inspectionRequired')} />
      <TickField {...tick('calibrationRequired')} label={t('maintenance.calibrationRequired')} />
      {calibrationRequired && (
        <>
          <TextField
            {...field('typeInterval')}
            type="number"
            label={t('maintenance.intervalDays')}
            required
          />
          <TickField {...tick('calibrationBlocksUse')} label={t('maintenance.blocksUseLabel')} />
        </>
      )}
      <ButtonRow>
        <SaveButton
          variant="ghost"
          isChanged={isChanged}
          disabled={calibrationRequired && !(days >= 1)}
          loading={action.busy === 'type settings'}
          onClick={handleSave}
        >
          {t('maintenance.saveTypeSettings')}
        </SaveButton>
      </ButtonRow>
    </>
  )
}
