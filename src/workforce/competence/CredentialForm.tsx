/*
 * Enters a new credential for one worker, with an optional file. Typed values live in useEditor
 * and the chosen file beside them, and both meet in the save, which hands them to
 * workforceRepository under the worker's id. Names the worker already has are offered while
 * typing, and leaving the name field fills in kind and activity from a credential of the same
 * name.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { EditorForm } from '@/core/EditorForm'
import { OfferedTexts } from '@/core/OfferedTexts'
import type { useAction } from '@/core/useAction'
import { useEditor } from '@/core/useEditor'
import { wordsOf } from '@/core/words'
import { FileInput } from '@/ui/FileInput'
import { sent } from '@/ui/formTexts'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { activityOptions } from '@/work/activityOptions'
import { CREDENTIAL_KINDS, type Worker } from '../workerRecords'
import { workforceRepository } from '../workforceRepository'

interface CredentialFormProps {
  worker: Worker
  action: ReturnType<typeof useAction>
  onSaved: () => Promise<unknown>
  onClose: () => void
}

/**
 * Serves twice: as the start of the form, and as the mark by which handleNamed tells whether the
 * kind has been touched. Changing the kind here therefore also changes when a renewed kind is
 * taken over.
 */
const NOTHING_YET = {
  kind: 'TRAINING',
  name: '',
  activityKey: '',
  issuer: '',
  referenceNumber: '',
  issuedAt: '',
  expiresAt: '',
}

/**
 * Fields where an empty string means that nothing was chosen: one select with a '—' option and two
 * dates. They are named to sent apart from the typed texts.
 */
const CHOSEN = ['activityKey', 'issuedAt', 'expiresAt']

export function CredentialForm({ worker, ...form }: CredentialFormProps) {
  const { t } = useTranslation(['workforce', 'policies', 'common'])
  const organizationId = useAuth().profile?.organizationId ?? ''
  // The file is no part of the editor's values, so whatever the editor does with those does not
  // reach it.
  const [file, setFile] = useState<File | null>(null)
  // The worker's id is in the key, so that what is begun for one worker is not taken for
  // another's.
  const editor = useEditor(`credential-${worker.id}`, null, NOTHING_YET, 'credential-')
  const { values, field, change } = editor
  // A medical fitness credential cannot be saved without an expiry date; for other kinds the date
  // may stay empty. The same flag marks the field as required.
  const needsExpiry = values.kind === 'MEDICAL_FITNESS'
  // A credential is renewed by one of the same kind, name and activity.
  function handleNamed() {
    // Takes the first credential whose name matches after wordsOf; when none does, the form stays
    // as it is.
    const renewed = worker.credentials.find(({ name }) => wordsOf(name) === wordsOf(values.name))
    if (!renewed) return
    // Fills gaps without overruling a choice. With the kind still at TRAINING and a matching
    // MEDICAL_FITNESS credential, the kind becomes MEDICAL_FITNESS and an expiry date is then
    // required; a kind already set to something else stays. An activity already chosen stays too.
    change({
      kind: values.kind === NOTHING_YET.kind ? renewed.kind : values.kind,
      activityKey: values.activityKey || (renewed.activityKey ?? ''),
    })
  }
  return (
    <EditorForm
      {...form}
      editor={editor}
      isComplete={values.name.trim() !== '' && (!needsExpiry || values.expiresAt !== '')}
      save={() =>
        workforceRepository.addCredential({
          organizationId,
          workerId: worker.id,
          file,
          fields: sent({ ...values, name: values.name.trim() }, CHOSEN),
        })
      }
      failed={t('saveError')}
    >
      <strong>{t('cred.add')}</strong>
      <FormGrid columns={4}>
        <SelectField
          {...field('kind')}
          label={t('cred.kind')}
          options={CREDENTIAL_KINDS.map((kind) => ({ value: kind, label: t(`cred.kinds.${kind}`) }))}
        />
        <TextField
          {...field('name')}
          label={t('cred.name')}
          required
          list="credential-names"
          onBlur={handleNamed}
        />
        <SelectField {...field('activityKey')} label={t('cred.activity')} options={activityOptions('—')} />
        <TextField {...field('issuer')} label={t('cred.issuer')} />
        <TextField {...field('referenceNumber')} label={t('cred.reference')} />
        <TextField {...field('issuedAt')} type="date" label={t('cred.issued')} />
        <TextField {...field('expiresAt')} type="date" label={t('cred.expires')} required={needsExpiry} />
        <FileInput
          name="credential-file"
          label={t('cred.file')}
          accept="application/pdf,image/*"
          allowCamera
          value={file}
          onChange={setFile}
        />
      </FormGrid>
      <OfferedTexts id="credential-names" texts={[...new Set(worker.credentials.map(({ name }) => name))]} />
      <Note>{t('cred.activityHint')}</Note>
      <Note>{t('common:wrongEntry.paper')}</Note>
    </EditorForm>
  )
}
