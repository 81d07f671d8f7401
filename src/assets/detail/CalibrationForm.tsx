/*
 * Form for recording a calibration of one asset. Texts and the result live in the editor, while
 * the two dates and the certificate file have their own state; saving merges them all into one
 * call of recordCalibration. The next due date is proposed from the asset's calibration interval
 * and follows the calibration date, but can be changed by hand.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { EditorForm } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { controlsOf } from '@/ui/controlsOf'
import { FileInput } from '@/ui/FileInput'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import type { CalibrationResult } from '../assetRecords'
import { inDays } from '../certificates'
import { maintenanceService, type AssetMaintenance } from '../maintenanceService'
import type { AssetCardProps } from './LoadedAsset'

/**
 * The values double as endings of the translation keys for the options, so a new result needs a
 * text too.
 */
const CALIBRATION_RESULTS = ['PASS', 'OUT_OF_TOLERANCE', 'FAILED'] as const

/** The day so many days after another. */
function daysAfter(day: string, days: number | null) {
  // Without a day, or with an interval of null or 0, there is nothing to propose, and the empty
  // text leaves the date field blank.
  if (!day || !days) return ''
  // Parsing, adding and printing all happen in UTC, so neither the time zone nor a clock change
  // can shift the day. Overflow rolls into the next months: 2026-01-31 plus 30 days gives
  // 2026-03-02.
  const later = new Date(`${day}T00:00:00Z`)
  later.setUTCDate(later.getUTCDate() + days)
  return later.toISOString().slice(0, 10)
}

type CalibrationFormProps = AssetCardProps & { maintenance: AssetMaintenance; onClose: () => void }

export function CalibrationForm({ file, action, reload, maintenance, onClose }: CalibrationFormProps) {
  const { t } = useTranslation(['assetPages', 'common'])
  const { profile } = useAuth()
  // Without an interval the due date starts empty and has to be typed in for a passed calibration.
  const days = maintenance.settings.calibrationIntervalDays
  const editor = useEditor(`calibration-${file.asset.id}`, null, {
    result: 'PASS' as string,
    providerName: '',
    certificateNumber: '',
    performerName: '',
    performerJob: '',
    notes: '',
  })
  const { values, field } = editor
  // They begin with today each time, whatever else is still there.
  const [dates, setDates] = useState({ calibratedAt: inDays(0), nextDueAt: daysAfter(inDays(0), days) })
  // Changing the due date alone leaves the calibration date as it is. The calibration date has its
  // own handler below, which also recomputes the due date and so replaces one typed by hand. If
  // nothing can be computed, because the date was cleared or there is no interval, the due date
  // already there stays.
  const { field: date } = controlsOf('', dates, (changes) => setDates({ ...dates, ...changes }))
  const [certificateFile, setCertificateFile] = useState<File | null>(null)
  // Only a passed calibration must say when the next one is due. A failed or out-of-tolerance one
  // can be saved without that date.
  const isPassed = values.result === 'PASS'
  // Either the provider or the performer is enough, but spaces alone do not count.
  const hasPerformer = Boolean(values.providerName.trim() || values.performerName.trim())
  return (
    <EditorForm
      action={action}
      editor={editor}
      isComplete={dates.calibratedAt !== '' && hasPerformer && (!isPassed || dates.nextDueAt !== '')}
      saveLabel={t('maintenance.saveCalibration')}
      save={() =>
        maintenanceService.recordCalibration({
          ...values,
          ...dates,
          result: values.result as CalibrationResult,
          organizationId: profile?.organizationId ?? '',
          assetId: file.asset.id,
          certificateFile,
        })
      }
      failed={t('actionError')}
      onSaved={reload}
      onClose={onClose}
      outlivesCancel
    >
      <FormGrid>
        <TextField
          {...date('calibratedAt')}
          type="date"
          label={t('maintenance.calibratedAt')}
          required
          onChange={({ target: { value } }) =>
            setDates({ calibratedAt: value, nextDueAt: daysAfter(value, days) || dates.nextDueAt })
          }
        />
        <SelectField
          {...field('result')}
          label={t('maintenance.resultLabel')}
          options={CALIBRATION_RESULTS.map((value) => ({ value, label: t(`maintenance.result.${value}`) }))}
        />
        <TextField
          {...date('nextDueAt')}
          type="date"
          label={t('maintenance.nextDue')}
          required={isPassed}
          helperText={days ? t('maintenance.nextDueHint', { count: days }) : undefined}
        />
        <TextField {...field('providerName')} label={t('maintenance.provider')} />
        <TextField {...field('certificateNumber')} label={t('maintenance.certificateNumber')} />
        <TextField {...field('performerName')} label={t('maintenance.performerName')} />
        <TextField {...field('performerJob')} label={t('maintenance.performerJob')} />
        <FileInput
          name="certificateFile"
          label={t('maintenance.certificateFile')}
          accept="application/pdf,image/*"
          value={certificateFile}
          onChange={setCertificateFile}
        />
      </FormGrid>
      <Textarea {...field('notes')} label={t('maintenance.notes')} />
      <Note>{t('maintenance.calibrationFormHint')}</Note>
      <Note>{t('common:wrongEntry.dated')}</Note>
    </EditorForm>
  )
}
