import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { EditorForm } from '@/core/EditorForm'
import type { useAction } from '@/core/useAction'
import { useEditor } from '@/core/useEditor'
import { FileInput } from '@/ui/FileInput'
import { sent } from '@/ui/formTexts'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { activityOptions } from '@/work/activityOptions'
import { CREDENTIAL_KINDS } from '../workerRecords'
import { workforceRepository } from '../workforceRepository'

interface CredentialFormProps {
  workerId: string
  action: ReturnType<typeof useAction>
  onSaved: () => Promise<unknown>
  onClose: () => void
}

const NOTHING_YET = {
  kind: 'TRAINING',
  name: '',
  activityKey: '',
  issuer: '',
  referenceNumber: '',
  issuedAt: '',
  expiresAt: '',
}

const CHOSEN = ['activityKey', 'issuedAt', 'expiresAt']

export function CredentialForm({ workerId, ...form }: CredentialFormProps) {
  const { t } = useTranslation(['workforce', 'policies'])
  const organizationId = useAuth().profile?.organizationId ?? ''
  const [file, setFile] = useState<File | null>(null)
  const editor = useEditor(`credential-${workerId}`, null, NOTHING_YET, 'credential-')
  const { values, field } = editor
  const needsExpiry = values.kind === 'MEDICAL_FITNESS'
  return (
    <EditorForm
      {...form}
      editor={editor}
      isComplete={values.name.trim() !== '' && (!needsExpiry || values.expiresAt !== '')}
      save={() =>
        workforceRepository.addCredential({
          organizationId,
          workerId,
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
        <TextField {...field('name')} label={t('cred.name')} required />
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
    </EditorForm>
  )
}
