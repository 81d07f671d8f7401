/*
 * Records one training of a worker, with an optional file as evidence and, on a pass, the wish to
 * have a credential issued. The text and tick values live in the editor, the file in state of its
 * own, and both meet only in the save call to the repository. Assessment and credential are tied
 * together: any result but PASS clears the tick and locks it, and the expiry date is asked for
 * only while the tick is set. EditorForm is handed the check for completeness, the save and the
 * props that came from outside.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { EditorForm } from '@/core/EditorForm'
import { textIn } from '@/core/translations'
import type { useAction } from '@/core/useAction'
import { useEditor } from '@/core/useEditor'
import { FileInput } from '@/ui/FileInput'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { type CompetencyRequirement, TRAINING_ASSESSMENTS, TRAINING_METHODS } from '../workerRecords'
import { workforceRepository } from '../workforceRepository'

/**
 * The first values must agree with each other: a credential may be ticked from the start only
 * because the assessment starts as PASS. The tick is cleared when the assessment changes, not when
 * the form opens, so another starting assessment would need issueCredential to start as false.
 */
const NOTHING_YET = {
  title: '',
  method: 'CLASSROOM',
  attendedOn: '',
  provider: '',
  instructor: '',
  language: '',
  assessment: 'PASS',
  score: '',
  requirementId: '',
  expiresAt: '',
  note: '',
  issueCredential: true,
}

interface TrainingFormProps {
  /**
   * The worker the training is recorded for; it also forms part of the editor's key.
   */
  workerId: string
  /** Those that a training may cover. */
  requirements: CompetencyRequirement[]
  /**
   * The owner's action, passed through to EditorForm with onSaved and onClose.
   */
  action: ReturnType<typeof useAction>
  onSaved: () => Promise<unknown>
  onClose: () => void
}

export function TrainingForm({ workerId, requirements, ...form }: TrainingFormProps) {
  const { t, i18n } = useTranslation('workforce')
  const organizationId = useAuth().profile?.organizationId ?? ''
  // Kept apart from the editor's values, so `change` never touches it. It stays null when nothing
  // is chosen, and the training is then sent with a null file.
  const [file, setFile] = useState<File | null>(null)
  // The worker's id in the key keeps the entries for two workers apart. Null stands where the
  // editor of an existing record passes its id, as this form only adds trainings.
  const editor = useEditor(`training-${workerId}`, null, NOTHING_YET, 'training-')
  // `change` takes a part of the values, which lets the assessment and the tick change in one
  // step. From PASS to FAIL it sends both assessment and issueCredential: false; from FAIL back to
  // PASS it sends the assessment alone, so the tick is free again but stays off until somebody
  // sets it.
  const { values, change, field, tick } = editor
  return (
    <EditorForm
      {...form}
      editor={editor}
      saveLabel={t('training.save')}
      isComplete={values.title.trim() !== '' && values.attendedOn !== ''}
      save={() =>
        workforceRepository.recordTraining({
          organizationId,
          workerId,
          file,
          fields: values,
        })
      }
      failed={t('saveError')}
    >
      <FormGrid columns={3}>
        <TextField {...field('title')} label={t('training.name')} required />
        <SelectField
          {...field('method')}
          label={t('training.methodLabel')}
          options={TRAINING_METHODS.map((method) => ({
            value: method,
            label: t(`training.method.${method}`),
          }))}
        />
        <TextField {...field('attendedOn')} type="date" label={t('training.attendedOn')} required />
        <TextField {...field('provider')} label={t('training.provider')} />
        <TextField {...field('instructor')} label={t('training.instructor')} />
        <TextField {...field('language')} label={t('training.language')} />
        <SelectField
          {...field('assessment')}
          label={t('training.assessmentLabel')}
          options={TRAINING_ASSESSMENTS.map((result) => ({
            value: result,
            label: t(`training.assessment.${result}`),
          }))}
          onChange={({ target }) =>
            change({
              assessment: target.value,
              // Passed after all: whoever says so decides about the credential anew.
              ...(target.value !== 'PASS' && { issueCredential: false }),
            })
          }
        />
        <TextField {...field('score')} label={t('training.score')} />
        <SelectField
          {...field('requirementId')}
          label={t('training.requirement')}
          options={[
            { value: '', label: '—' },
            ...requirements.map(({ id, titleEn, titleAr }) => ({
              value: id,
              label: textIn(i18n.language, titleEn, titleAr),
            })),
          ]}
        />
      </FormGrid>
      <TickField
        {...tick('issueCredential')}
        label={t('training.issue')}
        disabled={values.assessment !== 'PASS'}
      />
      <FormGrid columns={3}>
        {values.issueCredential && (
          <TextField
            {...field('expiresAt')}
            type="date"
            label={t('training.expiry')}
            helperText={t('training.expiryHint')}
          />
        )}
        <FileInput
          name="training-file"
          label={t('training.evidence')}
          allowCamera
          value={file}
          onChange={setFile}
        />
      </FormGrid>
    </EditorForm>
  )
}
