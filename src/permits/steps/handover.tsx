import { useTranslation } from 'react-i18next'
import { SelectField } from '@/ui/SelectField'
import type { PermitRole } from '../permitRecords'
import { CandidatePicker } from './CandidatePicker'
import { handoverRoles } from './permitSteps'
import type { StepFields, StepKind } from './stepKind'

function HandoverFields(props: StepFields) {
  const { t } = useTranslation('permits')
  const { permit, page, entries, enter, field } = props
  return (
    <>
      <SelectField
        {...field('role')}
        label={t('route.handoverRole')}
        options={handoverRoles(permit, page).map((role) => ({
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
  proposes: ({ permit, page }) => ({ role: handoverRoles(permit, page)[0] }),
  Fields: HandoverFields,
  sends: ['role', 'nextUserId'],
  action: 'REQUEST_HANDOVER',
}
