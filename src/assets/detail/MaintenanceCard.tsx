/*
 * Shows what an asset's inspection and calibration require and how they stand, with forms to
 * record a calibration and change the rules. The data comes from maintenanceService, apart from
 * the page's file, so the two have to be kept in step: a new file makes this card read again, and
 * a save inside the card reads both. The parts below get the page's props with the maintenance
 * data added and that joint reload in place of the page's own.
 */
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { entered } from '@/core/entered'
import { formatShortDate } from '@/core/formatShortDate'
import { openWhenReady } from '@/core/openWhenReady'
import { canWriteRecords, isOwnerOrAdmin } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { typedText } from '@/core/typedText'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { DueIndicator } from '@/core/DueIndicator'
import { Facts } from '@/ui/Facts'
import { Fold } from '@/ui/Fold'
import { Line, Lines } from '@/ui/Lines'
import { NotLoaded } from '@/ui/NotLoaded'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import { assetPapersService } from '../assetPapersService'
import { maintenanceService, type AssetMaintenance } from '../maintenanceService'
import { awaitsCalibration, nameIn } from './assetFile'
import { CalibrationForm } from './CalibrationForm'
import type { AssetCardProps } from './LoadedAsset'
import { AssetSettingsForm, TypeSettingsForm } from './MaintenanceSettings'

type PartProps = AssetCardProps & { maintenance: AssetMaintenance }

function InspectionPart({ maintenance }: PartProps) {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  const { required, ...inspection } = maintenance.inspection
  // Where no inspection is required, earlier dates and results are not shown either.
  if (!required) return <Note>{t('maintenance.inspectionNotRequired')}</Note>
  const { lastInspectedAt, lastResult, lastInspectorName, frequency, customIntervalDays } = inspection
  // Days of its own win over a named frequency: with customIntervalDays 45 the text is made from
  // 45, whatever the frequency says. With neither of them it says that there is no schedule.
  return (
    <Facts
      facts={[
        [
          t('maintenance.lastInspection'),
          lastInspectedAt && (
            <DotLine>
              {formatShortDate(lastInspectedAt, i18n.language)}
              {lastResult && t(`assets:result.${lastResult}`)}
              {lastInspectorName}
              {inspection.lastInspectorJobTitle}
            </DotLine>
          ),
        ],
        [
          t('maintenance.nextInspection'),
          <DueIndicator key="due" last={lastInspectedAt} due={inspection.nextDueAt} />,
        ],
        [
          t('maintenance.inspectionFrequency'),
          customIntervalDays
            ? t('maintenance.everyDays', { count: customIntervalDays })
            : t(frequency ? `frequency.${frequency}` : 'detail.noSchedule'),
        ],
      ]}
    />
  )
}

function CalibrationPart({ maintenance, file }: PartProps) {
  const { t, i18n } = useTranslation('assetPages')
  // The facts come from three places: date, result and provider from maintenance.calibration, the
  // rules from the settings, and the note from the first entry of calibrations. That list must
  // therefore start with the latest calibration, or the note would belong to another one.
  const { required, ...calibration } = maintenance.calibration
  const {
    calibrationIntervalDays: days,
    calibrationBlocksUse,
    calibrationResponsibleUserId,
  } = maintenance.settings
  if (!required) return <Note>{t('maintenance.calibrationNotRequired')}</Note>
  // A calibration without a result uses the text key 'maintenance.result.null', so the
  // translations need that key. An interval that is null or 0 shows as a dash.
  return (
    <Facts
      facts={[
        [
          t('maintenance.lastCalibration'),
          calibration.lastCalibratedAt && (
            <DotLine>
              {formatShortDate(calibration.lastCalibratedAt, i18n.language)}
              {t(`maintenance.result.${calibration.lastResult ?? 'null'}`)}
              {calibration.providerName}
              {typedText(maintenance.calibrations[0]?.notes ?? null)}
            </DotLine>
          ),
        ],
        [
          t('maintenance.nextCalibration'),
          <DueIndicator key="due" last={calibration.lastCalibratedAt} due={calibration.nextDueAt} />,
        ],
        [
          t('maintenance.calibrationRules'),
          <DotLine key="rules">
            {days ? t('maintenance.everyDays', { count: days }) : '—'}
            {calibrationBlocksUse && t('maintenance.blocksUse')}
            {calibrationResponsibleUserId &&
              `${t('maintenance.responsible')}: ${nameIn(file.people)(calibrationResponsibleUserId)}`}
          </DotLine>,
        ],
      ]}
    />
  )
}

/**
 * Lists the recorded calibrations, with a button for those that have a certificate file. The
 * address of the file is asked for when the button is pressed, not when the list is drawn. Each
 * record's id is its key for the action, and nothing is reloaded afterwards, since opening a file
 * changes no data.
 */
function CalibrationHistory({ maintenance, action }: PartProps) {
  const { t, i18n } = useTranslation('assetPages')
  const { calibrations } = maintenance
  if (calibrations.length === 0) return null
  return (
    <Fold title={t('maintenance.calibrationHistory')} summary={calibrations.length}>
      <Lines>
        {calibrations.map(({ id, result, certificateFilePath: path, ...calibration }) => (
          <Line
            key={id}
            end={
              path && (
                <Button
                  size="sm"
                  variant="ghost"
                  onClick={() =>
                    action.run(id, () => openWhenReady(() => assetPapersService.openUrl(path)), {
                      failed: t('actionError'),
                    })
                  }
                >
                  {t('maintenance.openCertificate')}
                </Button>
              )
            }
          >
            <strong>{formatShortDate(calibration.calibratedAt, i18n.language)}</strong>
            <DotLine>
              <StatusBadge status={`CALRES_${result}`}>{t(`maintenance.result.${result}`)}</StatusBadge>
              {calibration.nextDueAt &&
                `${t('maintenance.nextDue')}: ${formatShortDate(calibration.nextDueAt, i18n.language)}`}
              {calibration.providerName}
              {calibration.certificateNumber}
              {calibration.performedByName}
              {calibration.performedByJobTitle}
              {entered({
                by: calibration.recordedByName,
                at: calibration.recordedAt,
                on: calibration.calibratedAt,
              })}
            </DotLine>
            <TranslatedText as="div" text={calibration.notes} />
          </Line>
        ))}
      </Lines>
    </Fold>
  )
}

/** Whether the asset has to be inspected and calibrated, and how that stands. */
export function MaintenanceCard(card: AssetCardProps) {
  const { t } = useTranslation('assetPages')
  const { profile } = useAuth()
  // Swaps the button for the calibration form; the form itself closes through onClose.
  const [isRecording, setRecording] = useState(false)
  const { asset } = card.file
  const {
    value: maintenance,
    hasAnswered,
    reload: readAgain,
  } = useLoaded(() => maintenanceService.getMaintenance(asset.id), [asset.id])
  // What the rest of the page has read again, such as the asset's schedule, changes the answer.
  const before = useRef(card.file)
  // On the first run the ref already holds the current file, so the card does not read twice when
  // it opens. Later, another file object leads to one more reading. The comparison also keeps a
  // mere change of readAgain from causing one, since the effect depends on that too.
  useEffect(() => {
    if (card.file !== before.current) void readAgain()
    before.current = card.file
  }, [card.file, readAgain])
  // No answer yet and an answer without a value are different cases: the first shows nothing, so
  // no error flashes up while loading, and the second offers to try again.
  if (!hasAnswered) return null
  if (!maintenance) {
    return (
      <Card title={t('maintenance.title')}>
        <NotLoaded onTryAgain={readAgain}>{t('unread')}</NotLoaded>
      </Card>
    )
  }
  // Waits for both readings, because the forms drop their entries once this settles. With the
  // page's reload alone, the maintenance data would follow only through the effect above, and the
  // forms could show the old settings for a moment.
  const reload = async () => {
    await Promise.all([readAgain(), card.reload()])
  }
  // The order counts: reload comes after the spread so that it replaces the page's own.
  const part = { ...card, reload, maintenance }
  const { inspection, calibration } = maintenance
  // An owner may write whatever their role key is. Without a profile the decision rests on
  // canWriteRecords, which then gets undefined.
  const canWrite = profile?.isOwner || canWriteRecords(profile?.roleKey)
  const calibrationBadge = (
    <StatusBadge status={`CAL_${calibration.status}`}>
      {t(`maintenance.calibrationStatus.${calibration.status}`)}
    </StatusBadge>
  )
  // The card starts open where calibration is required. A calibration can be recorded only if it
  // is required and the user may write, whereas the settings need only the right to write, so that
  // calibration can be switched on here in the first place. The type's form is kept to owners and
  // admins, as it saves to the type and not to this one asset.
  return (
    <Card
      folds={calibration.required ? 'open' : 'closed'}
      title={t('maintenance.title')}
      summary={
        <StatusBadge status={`INSP_${inspection.status}`}>
          {t(`maintenance.inspectionStatus.${inspection.status}`)}
        </StatusBadge>
      }
    >
      <InspectionPart {...part} />
      <h3>
        {t('maintenance.calibration')} {calibrationBadge}
      </h3>
      <CalibrationPart {...part} />
      {calibration.required &&
        canWrite &&
        (isRecording ? (
          <CalibrationForm {...part} onClose={() => setRecording(false)} />
        ) : (
          <div>
            <Button
              variant={awaitsCalibration(card.file) ? 'primary' : 'ghost'}
              onClick={() => setRecording(true)}
            >
              {t('maintenance.addCalibration')}
            </Button>
          </div>
        ))}
      <CalibrationHistory {...part} />
      {canWrite && (
        <Fold title={t('maintenance.settingsTitle')}>
          <AssetSettingsForm {...part} />
          {isOwnerOrAdmin(profile) && <TypeSettingsForm {...part} />}
        </Fold>
      )}
    </Card>
  )
}
