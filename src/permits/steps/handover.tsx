/*
 * Asks which role is handed over and who takes it, and sends both with REQUEST_HANDOVER. The
 * second answer depends on the first: candidates are sought for the chosen role, so there is no
 * picker without a role, and a change of role empties the choice of person.
 */
import { useTranslation } from 'react-i18next'
import { SelectField } from '@/ui/SelectField'
import type { PermitRole } from '../permitRecords'
import { CandidatePicker } from './CandidatePicker'
import type { StepFields, StepKind } from './stepKind'

/**
 * Whoever holds the chosen role now is passed as `except`, since a handover needs somebody else.
 */
function HandoverFields(props: StepFields) {
  const { t } = useTranslation('permits')
  const { permit, entries, enter, field } = props
  return (
    <>
      <SelectField
        {...field('role')}
        label={t('route.handoverRole')}
        options={permit.handoverRoles.map((role) => ({
          value: role,
          label: t(`route.role.${role}`),
        }))}
        // Whoever was chosen may not take the other one.
        onChange={({ target }) => enter({ role: target.value, nextUserId: '' })}
      />
      {entries.role && (
        <CandidatePicker
          {...props}
          forRole={entries.role as PermitRole}
          label={t('route.incoming')}
          except={permit.responsibilities.find(({ role }) => role === entries.role)?.userId}
        />
      )}
    </>
  )
}

export const handover: StepKind = {
  title: 'route.form.handover',
  // The first role is proposed; with an empty list this is undefined, and the picker stays away.
  proposes: ({ permit }) => ({ role: permit.handoverRoles[0] }),
  Fields: HandoverFields,
  sends: ['role', 'nextUserId'],
  action: 'REQUEST_HANDOVER',
}
