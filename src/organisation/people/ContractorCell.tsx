/*
 * Shows which contractor a person works for, and lets the owner pick another if the person's job
 * function is on the contractor's side. There is no separate call for the contractor: a choice
 * sends the unchanged job function again together with the new contractor.
 */
import { useTranslation } from 'react-i18next'
import { peopleIdentityService } from '../peopleIdentityService'
import { byName } from '@/ui/optionsOf'
import { CellSelect } from './CellSelect'
import { findJobFunction } from './jobFunctions'
import type { PeopleCellProps } from './peopleControls'

export function ContractorCell({ member, controls }: PeopleCellProps) {
  const { t } = useTranslation('people')
  const { isOwner, jobFunctions, contractors, change } = controls
  const { jobFunction, contractorId, contractorName } = member.identity ?? {}
  const current = findJobFunction(jobFunctions, jobFunction)
  // Without a known job function there is no key to send along, so such a person gets plain text
  // too. Picking an empty value would be sent as null.
  if (!isOwner || !current?.contractorSide) return contractorName || '—'
  return (
    <CellSelect
      label={`${t('columns.contractor')}: ${member.fullName}`}
      value={contractorId ?? ''}
      choices={byName(contractors.map(({ id, name }) => ({ value: id, label: name })))}
      onChoose={(chosen) =>
        change(() => peopleIdentityService.setJobFunction(member.id, current.key, chosen || null))
      }
    />
  )
}
