/*
 * Records a new medical examination for a chosen worker. The result on display is worked out anew
 * at each render, from the user's own choice, else the worker's latest examination, else FIT. That
 * one value fills the select, decides whether the restrictions field appears and goes to the
 * service, so the saved result is the one the user saw.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { todayIsoDate } from '@/organisation/useOrgLists'
import { FormGrid } from '@/ui/FormGrid'
import { sent } from '@/ui/formTexts'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { FITNESS_RESULTS, MEDICAL_EXAM_TYPES, type MedicalExam } from '@/registers/fieldRecords'
import { hseRegistersService } from '@/registers/hseRegistersService'
import type { WorkerOption } from '../useWorkerOptions'

/**
 * The exams are where the suggested result comes from. If the list lacks the chosen worker's
 * history, the form suggests FIT, so it has to cover the workers on offer.
 */
interface ExamFormProps extends EditorManner {
  workers: WorkerOption[]
  exams: MedicalExam[]
}

export function ExamForm({ workers, exams, ...manner }: ExamFormProps) {
  const { t } = useTranslation(['hseRegisters', 'common'])
  // The result starts empty on purpose: empty means that nobody has picked one, which lets the
  // suggestion follow the chosen worker. Starting it at FIT would hide an earlier restriction.
  const editor = useEditor(
    'exam',
    null,
    {
      workerId: '',
      examType: 'PERIODIC',
      examDate: todayIsoDate(),
      result: '',
      restrictions: '',
      nextDueAt: '',
      physician: '',
      facility: '',
      notes: '',
    },
    'exam-',
  )
  const { values, field } = editor
  // The worker's id is a separate argument of the service call, so it is taken out of the fields
  // that are sent.
  const { workerId, ...fields } = values
  // Nobody is fit again because somebody has only chosen him.
  const [latest] = exams
    .filter((exam) => exam.workerId === workerId)
    .toSorted((one, other) => other.examDate.localeCompare(one.examDate))
  // The dates are compared as text, newest first, which works for ISO dates. With examinations of
  // 2030-05-01 (FIT) and 2031-05-01 (FIT_WITH_RESTRICTIONS) the later one is suggested. The first
  // operator must be || because an untouched result is an empty string, which ?? would let
  // through.
  const shownResult = fields.result || (latest?.result ?? 'FIT')
  return (
    <EditorForm
      {...manner}
      editor={editor}
      isComplete={workerId !== ''}
      save={() =>
        hseRegistersService.recordMedicalExam(
          workerId,
          sent({ ...fields, result: shownResult }, ['nextDueAt']),
        )
      }
      failed={t('saveError')}
    >
      <FormGrid columns={3}>
        <SelectField
          {...field('workerId')}
          label={t('medical.worker')}
          options={[{ value: '', label: t('ppe.chooseWorker') }, ...workers]}
        />
        <SelectField
          {...field('examType')}
          label={t('medical.examType')}
          options={MEDICAL_EXAM_TYPES.map((type) => ({ value: type, label: t(`medical.types.${type}`) }))}
        />
        <TextField {...field('examDate')} type="date" label={t('medical.examDate')} />
        <SelectField
          {...field('result')}
          value={shownResult}
          label={t('medical.result')}
          options={FITNESS_RESULTS.map((result) => ({
            value: result,
            label: t(`medical.results.${result}`),
          }))}
        />
        {shownResult === 'FIT_WITH_RESTRICTIONS' && (
          <TextField {...field('restrictions')} label={t('medical.restrictions')} required />
        )}
        <TextField {...field('nextDueAt')} type="date" label={t('medical.nextDueAt')} />
        <TextField {...field('physician')} label={t('medical.physician')} />
        <TextField {...field('facility')} label={t('medical.facility')} />
        <TextField {...field('notes')} label={t('notes')} />
      </FormGrid>
      {fields.examType === 'SPECIAL' && <Note>{t('medical.specialNote')}</Note>}
      <Note>{t('common:wrongEntry.dated')}</Note>
    </EditorForm>
  )
}
