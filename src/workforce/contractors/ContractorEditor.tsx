/*
 * Edits the plain text details of a contractor, or starts a new one. The same list of fields feeds
 * the editor's first texts and names what the inputs bind to; on save the editor's `changes` go to
 * the repository, with null as the id of a new contractor. A name of blanks alone does not count
 * as complete.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import type { Contractor } from '@/registers/contractorRecords'
import { registersRepository } from '@/registers/registersRepository'
import { FormGrid } from '@/ui/FormGrid'
import { textsOf } from '@/ui/formTexts'
import { TextField } from '@/ui/TextField'

/**
 * A further field needs its name here and an input below. `as const` keeps the names as literal
 * types instead of plain strings.
 */
const FIELDS = ['name', 'trade', 'contactName', 'phone', 'email', 'notes'] as const

interface ContractorEditorProps extends EditorManner {
  /** A new one has no id yet. */
  contractor: Partial<Contractor>
}

export function ContractorEditor({ contractor, ...manner }: ContractorEditorProps) {
  const { t } = useTranslation('registers')
  // The id is undefined for a new contractor.
  const editor = useEditor('contractor', contractor.id, textsOf(FIELDS, contractor))
  const { values, field, changes } = editor
  return (
    <EditorForm
      {...manner}
      editor={editor}
      isComplete={values.name.trim() !== ''}
      save={() => registersRepository.saveContractor(contractor.id ?? null, changes)}
      failed={t('saveError')}
    >
      <FormGrid columns={3}>
        <TextField {...field('name')} label={t('contractors.name')} required />
        <TextField {...field('trade')} label={t('contractors.trade')} />
        <TextField {...field('contactName')} label={t('contractors.contactName')} />
        <TextField {...field('phone')} type="tel" label={t('contractors.phone')} />
        <TextField {...field('email')} type="email" label={t('contractors.email')} />
        <TextField {...field('notes')} label={t('contractors.notes')} />
      </FormGrid>
    </EditorForm>
  )
}
