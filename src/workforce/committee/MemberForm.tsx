/*
 * Adds a member to the committee, named by hand or picked from the people useOrgLists gives. The
 * values sit in useEditor until EditorForm saves them through hseRegistersService. No existing
 * member is taken in: both the editor and the save get null where a record would be named.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { todayIsoDate, useOrgLists } from '@/organisation/useOrgLists'
import { FormGrid } from '@/ui/FormGrid'
import { sent } from '@/ui/formTexts'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { COMMITTEE_ROLES } from '@/registers/fieldRecords'
import { hseRegistersService } from '@/registers/hseRegistersService'

export function MemberForm(manner: EditorManner) {
  const { t } = useTranslation('hseRegisters')
  // Asks for people alone, since the form offers no projects, sites or contractors.
  const { people } = useOrgLists({ people: true })
  // The role and the date start filled, so a member can be saved with nothing but a name or a
  // user.
  const editor = useEditor(
    'member',
    null,
    {
      personName: '',
      userId: '',
      committeeRole: 'MEMBER',
      qualification: '',
      appointedAt: todayIsoDate(),
    },
    'member-',
  )
  // Either way of naming the person is enough for isComplete: a picked userId passes with a blank
  // personName, and a typed name passes without a user. A personName of spaces with no user does
  // not.
  const { values, field } = editor
  return (
    <EditorForm
      {...manner}
      editor={editor}
      isComplete={values.personName.trim() !== '' || values.userId !== ''}
      save={() => hseRegistersService.saveCommitteeMember(null, sent(values, ['userId']))}
      failed={t('saveError')}
    >
      <FormGrid columns={3}>
        <TextField {...field('personName')} label={t('committee.personName')} />
        <SelectField
          {...field('userId')}
          label={t('committee.fromUsers')}
          options={optionsOf(people, { none: '—' })}
        />
        <SelectField
          {...field('committeeRole')}
          label={t('committee.role')}
          options={COMMITTEE_ROLES.map((role) => ({ value: role, label: t(`committee.roles.${role}`) }))}
        />
        <TextField {...field('qualification')} label={t('committee.qualification')} />
        <TextField {...field('appointedAt')} type="date" label={t('committee.appointedAt')} />
      </FormGrid>
    </EditorForm>
  )
}
