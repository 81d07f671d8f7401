/*
 * Shows a person's job function, and gives the owner a select to change it for everybody but
 * owners. Since a contractor-side job function goes with a contractor, each choice sends both
 * together.
 */
import { useTranslation } from 'react-i18next'
import { peopleIdentityService } from '../peopleIdentityService'
import { CellSelect } from './CellSelect'
import { findJobFunction, useJobFunctionName } from './jobFunctions'
import type { PeopleCellProps } from './peopleControls'

export function JobFunctionCell({ member, controls }: PeopleCellProps) {
  const { t } = useTranslation('people')
  const nameOf = useJobFunctionName()
  const { isOwner, jobFunctions, contractors, change } = controls
  const { jobFunction: key, contractorId } = member.identity ?? {}

  if (!isOwner || member.isOwner) {
    // An owner's key has a text of its own and is not looked up among the job functions.
    if (key === 'ORGANIZATION_OWNER') return t('identity.organizationOwner')
    const jobFunction = findJobFunction(jobFunctions, key)
    return jobFunction ? nameOf(jobFunction) : '—'
  }

  function handleChoose(next: string) {
    const isForContractor = findJobFunction(jobFunctions, next)?.contractorSide
    // Keeps the present contractor, else takes the first in the list, which ContractorCell can
    // then change. Without any contractor, or for a job function on the other side, null is sent.
    const contractor = isForContractor ? (contractorId ?? contractors[0]?.id ?? null) : null
    return change(() => peopleIdentityService.setJobFunction(member.id, next, contractor))
  }

  // Those that do not allow the person's present role are disabled, not left out, so the current
  // one still shows even if it no longer fits.
  const choices = jobFunctions.map((jobFunction) => ({
    value: jobFunction.key,
    label: nameOf(jobFunction),
    disabled: !jobFunction.allowedRoles.includes(member.roleKey),
  }))
  return (
    <CellSelect
      label={`${t('columns.jobFunction')}: ${member.fullName}`}
      value={key ?? ''}
      choices={key ? choices : [{ value: '', label: t('identity.notSet'), disabled: false }, ...choices]}
      onChoose={handleChoose}
    />
  )
}
