import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { CLIENT_TYPES, registersRepository, type Client } from '@/registers/registersRepository'
import { FormGrid } from '@/ui/FormGrid'
import { textsOf } from '@/ui/formTexts'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'

const FIELDS = [
  'name',
  'clientType',
  'contactName',
  'phone',
  'email',
  'taxNumber',
  'address',
  'notes',
] as const

interface ClientEditorProps extends EditorManner {
  /** A new one has no id yet. */
  client: Partial<Client>
}

export function ClientEditor({ client, ...manner }: ClientEditorProps) {
  const { t } = useTranslation('registers')
  const editor = useEditor('client', client.id, textsOf(FIELDS, { clientType: 'COMPANY', ...client }))
  const { values, field, changes } = editor
  return (
    <EditorForm
      {...manner}
      editor={editor}
      isComplete={values.name.trim() !== ''}
      save={() => registersRepository.saveClient(client.id ?? null, changes)}
      failed={t('saveError')}
    >
      <FormGrid columns={3}>
        <TextField {...field('name')} label={t('clients.name')} required />
        <SelectField
          {...field('clientType')}
          label={t('clients.type')}
          options={CLIENT_TYPES.map((type) => ({ value: type, label: t(`clients.types.${type}`) }))}
        />
        <TextField {...field('contactName')} label={t('clients.contactName')} />
        <TextField {...field('phone')} type="tel" label={t('clients.phone')} />
        <TextField {...field('email')} type="email" label={t('clients.email')} />
        <TextField {...field('taxNumber')} label={t('clients.taxNumber')} />
        <TextField {...field('address')} label={t('clients.address')} />
        <TextField {...field('notes')} label={t('clients.notes')} />
      </FormGrid>
    </EditorForm>
  )
}
