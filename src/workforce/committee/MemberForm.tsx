import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { todayIsoDate, useOrgLists } from '@/organisation/useOrgLists'
import { FormGrid } from '@/ui/FormGrid'
import { sent } from '@/ui/formTexts'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { COMMITTEE_ROLES } from '@/registers/fieldRecords'
import { hseRegistersService } from '@/registers/hseRegistersService'

export function MemberForm(manner: EditorManner) {
  const { t } = useTranslation('hseRegisters')
  const { people } = useOrgLists({ people: true })
  const [start] = useState(() => ({
    personName: '',
    userId: '',
    committeeRole: 'MEMBER',
    qualification: '',
    appointedAt: todayIsoDate(),
  }))
  const { values, field } = useFields(start, 'member-')
  return (
    <EditorForm
      {...manner}
      subject="member"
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
