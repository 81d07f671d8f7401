import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { FormField } from '@/ui/FormField'
import { FormGrid } from '@/ui/FormGrid'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { webhookRepository, type WebhookRecordType } from '../webhookRepository'
import { RecordTypeChips } from './RecordTypeChips'

interface NewEndpointFormProps extends Pick<EditorManner, 'action' | 'onClose'> {
  offered: WebhookRecordType[]
  onSaved: (name: string, secret: string | null) => Promise<unknown>
}

export function NewEndpointForm({ offered, action, onSaved, onClose }: NewEndpointFormProps) {
  const { t } = useTranslation(['settings', 'common'])
  const { values, field } = useFields({ name: '', url: 'https://' }, 'webhook')
  const [recordTypes, setRecordTypes] = useState<WebhookRecordType[]>(['PERMIT'])
  return (
    <EditorForm
      action={action}
      subject="new"
      isComplete={values.name.trim() !== '' && recordTypes.length > 0}
      save={() => webhookRepository.saveWebhook(null, { ...values, recordTypes })}
      failed={t('common:genericError')}
      onSaved={({ secret }) => onSaved(values.name, secret)}
      onClose={onClose}
    >
      <FormGrid>
        <TextField {...field('name')} label={t('integrations.name')} required />
        <TextField
          {...field('url')}
          type="url"
          label={t('integrations.url')}
          helperText={t('integrations.urlHint')}
          required
        />
      </FormGrid>
      <FormField label={t('integrations.events')}>
        <RecordTypeChips name="new" offered={offered} chosen={recordTypes} onChange={setRecordTypes} />
      </FormField>
    </EditorForm>
  )
}
