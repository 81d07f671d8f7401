/*
 * Asks for the name, address and record types of a new webhook endpoint and saves it. `useEditor`
 * holds the values, the fields and chips change them, and `EditorForm` is given the saving and
 * what follows it. After a save the name and the new secret go to the caller through `onSaved`.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { FormField } from '@/ui/FormField'
import { FormGrid } from '@/ui/FormGrid'
import { TextField } from '@/ui/TextField'
import { webhookRepository, type WebhookRecordType } from '../webhookRepository'
import { RecordTypeChips } from './RecordTypeChips'

interface NewEndpointFormProps extends Pick<EditorManner, 'action' | 'onClose'> {
  offered: WebhookRecordType[]
  /**
   * The backend's answer holds the secret but not the name, so the name is added from the form.
   * This is the caller's one chance to show the secret.
   */
  onSaved: (name: string, secret: string | null) => Promise<unknown>
}

export function NewEndpointForm({ offered, action, onSaved, onClose }: NewEndpointFormProps) {
  const { t } = useTranslation(['settings', 'common'])
  // The cast keeps the list open to all record types; without it, it would be inferred from
  // 'PERMIT' as plain strings.
  const editor = useEditor(
    'webhook',
    null,
    {
      name: '',
      url: 'https://',
      recordTypes: ['PERMIT'] as WebhookRecordType[],
    },
    'webhook',
  )
  // All the values are sent as they stand, with a null id for a new endpoint, so their names must
  // match those of `WebhookFields`. The form is complete once the name holds more than spaces and
  // at least one record type is chosen.
  const { values, change, field } = editor
  return (
    <EditorForm
      action={action}
      editor={editor}
      isComplete={values.name.trim() !== '' && values.recordTypes.length > 0}
      save={() => webhookRepository.saveWebhook(null, values)}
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
        <RecordTypeChips
          name="new"
          offered={offered}
          chosen={values.recordTypes}
          onChange={(recordTypes) => change({ recordTypes })}
        />
      </FormField>
    </EditorForm>
  )
}
