/*
 * Adds an officer to a contractor: a name, optionally an account, a period and the permit types.
 * Everything sits in one editor, whose values are saved together with the contractor's id; the
 * null passed first marks a new record. Only the name must be filled in.
 */
import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { peopleIdentityService } from '@/organisation/peopleIdentityService'
import { FormGrid } from '@/ui/FormGrid'
import { namesOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import type { AccountChoice } from './OfficersPanel'
import { PermitTypeChecklist } from '@/work/PermitTypeChecklist'

interface OfficerFormProps extends EditorManner {
  contractorId: string
  accounts: AccountChoice[]
}

/**
 * A function and not a constant, so that the day is worked out when called and not once when the
 * module loads. The first ten characters of the ISO text are the day as yyyy-mm-dd, the form a
 * date input takes.
 */
const newOfficerForm = () => ({
  fullName: '',
  userId: '',
  validFrom: new Date(now()).toISOString().slice(0, 10),
  validTo: '',
  permitTypes: [] as string[],
})

export function OfficerForm({ contractorId, accounts, ...manner }: OfficerFormProps) {
  const { t } = useTranslation('registers')
  const editor = useEditor(`officer-${contractorId}`, null, newOfficerForm(), 'officer-')
  const { values, field, change } = editor

  // Choosing an account also offers its name, but only into an empty field: a name already there
  // stays, be it typed or filled in by an earlier choice.
  function handleAccount(userId: string) {
    // The choice "no account" matches no entry and gives an empty name.
    const name = accounts.find(({ id }) => id === userId)?.name ?? ''
    // When the name is already filled, the condition is false, and spreading false adds nothing,
    // so userId alone changes.
    change({ userId, ...(values.fullName === '' && { fullName: name }) })
  }

  return (
    <EditorForm
      {...manner}
      editor={editor}
      isComplete={values.fullName.trim() !== ''}
      save={() => peopleIdentityService.saveCso(null, { contractorId, ...values })}
      failed={t('saveError')}
    >
      <FormGrid columns={2}>
        <TextField {...field('fullName')} label={t('contractors.officers.fullName')} required />
        <SelectField
          {...field('userId')}
          label={t('contractors.officers.account')}
          options={[{ value: '', label: t('contractors.officers.noAccount') }, ...namesOf(accounts)]}
          onChange={({ target }) => handleAccount(target.value)}
        />
        <TextField {...field('validFrom')} type="date" label={t('contractors.officers.validFrom')} />
        <TextField {...field('validTo')} type="date" label={t('contractors.officers.validTo')} />
      </FormGrid>
      <PermitTypeChecklist
        name="officer"
        label={t('contractors.officers.types')}
        value={values.permitTypes}
        onChange={(permitTypes) => change({ permitTypes })}
      />
    </EditorForm>
  )
}
