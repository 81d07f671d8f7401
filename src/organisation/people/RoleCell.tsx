/*
 * Shows a person's role, and lets the owner choose another among those that the person's job
 * function allows. Owners' roles are shown as text, even to an owner.
 */
import { useTranslation } from 'react-i18next'
import type { RoleKey } from '@/core/roles'
import { governanceRepository } from '../governanceRepository'
import { CellSelect } from './CellSelect'
import { allowedRoles, findJobFunction } from './jobFunctions'
import type { PeopleCellProps } from './peopleControls'

export function RoleCell({ member, controls }: PeopleCellProps) {
  const { t } = useTranslation(['people', 'common'])
  const { isOwner, jobFunctions, change } = controls
  if (!isOwner || member.isOwner) return t(`common:roles.${member.isOwner ? 'owner' : member.roleKey}`)
  // Without a job function, or with a key that is not in the list, all roles are offered.
  const roles = allowedRoles(findJobFunction(jobFunctions, member.identity?.jobFunction))
  return (
    <CellSelect
      label={`${t('columns.role')}: ${member.fullName}`}
      value={member.roleKey}
      choices={roles.map((role) => ({ value: role, label: t(`common:roles.${role}`) }))}
      onChoose={(role) => change(() => governanceRepository.setUserRole(member.id, role as RoleKey))}
    />
  )
}
