/*
 * Adds one document to a contractor, with its kind, name, number, dates and an optional file. The
 * editor holds the texts and a separate state holds the file; the save call joins them with the
 * organisation and the contractor. Only the name is required. The form just adds: it takes no
 * existing document to change.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { CONTRACTOR_DOCUMENT_KINDS } from '@/registers/contractorRecords'
import { registersRepository } from '@/registers/registersRepository'
import { FileInput } from '@/ui/FileInput'
import { sent } from '@/ui/formTexts'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'

interface DocumentFormProps extends EditorManner {
  contractorId: string
}

/**
 * The kind needs a real value from the start, because its list offers no empty choice.
 */
const NOTHING_YET = { kind: 'INSURANCE', name: '', referenceNumber: '', issuedAt: '', expiresAt: '' }

export function DocumentForm({ contractorId, ...manner }: DocumentFormProps) {
  const { t } = useTranslation(['registers', 'common'])
  const organizationId = useAuth().profile?.organizationId ?? ''
  // Null until a file is chosen, and sent as null if none is.
  const [file, setFile] = useState<File | null>(null)
  // The contractor's id is part of the key, so entries begun for one contractor are not taken for
  // another's. Null says that no stored record is being edited.
  const editor = useEditor(`document-${contractorId}`, null, NOTHING_YET, 'document-')
  // On save the trimmed name comes after the spread and so replaces the typed one: " Policy " is
  // sent as "Policy". The test for completeness trims too, so a name that passes it cannot arrive
  // empty.
  const { values, field } = editor
  return (
    <EditorForm
      {...manner}
      editor={editor}
      isComplete={values.name.trim() !== ''}
      save={() =>
        registersRepository.addContractorDocument({
          organizationId,
          contractorId,
          file,
          fields: sent({ ...values, name: values.name.trim() }, ['issuedAt', 'expiresAt']),
        })
      }
      failed={t('saveError')}
    >
      <strong>{t('contractors.docs.add')}</strong>
      <FormGrid columns={3}>
        <SelectField
          {...field('kind')}
          label={t('contractors.docs.kind')}
          options={CONTRACTOR_DOCUMENT_KINDS.map((kind) => ({
            value: kind,
            label: t(`contractors.docs.kinds.${kind}`),
          }))}
        />
        <TextField {...field('name')} label={t('contractors.docs.name')} required />
        <TextField {...field('referenceNumber')} label={t('contractors.docs.number')} />
        <TextField {...field('issuedAt')} type="date" label={t('contractors.docs.issued')} />
        <TextField {...field('expiresAt')} type="date" label={t('contractors.docs.expires')} />
        <FileInput
          name="document-file"
          label={t('contractors.docs.file')}
          accept="application/pdf,image/*"
          allowCamera
          value={file}
          onChange={setFile}
        />
      </FormGrid>
      <Note>{t('common:wrongEntry.paper')}</Note>
    </EditorForm>
  )
}
