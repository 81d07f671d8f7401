/*
 * Shows a person's account status as a badge and, where the viewer may change it, a button beside
 * it. Reactivating runs at once from the cell, while deactivating is handed to the page through
 * askToDeactivate, because that needs a reason first.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { peopleIdentityService } from '../peopleIdentityService'
import { Button } from '@/ui/Button'
import { StatusBadge } from '@/ui/StatusBadge'
import type { PeopleCellProps } from './peopleControls'
import styles from './PeopleTable.module.css'

/** Whether the person may come in, and the owner's way to change that. Owners and the viewer cannot be shut out. */
export function AccountCell({ member, controls }: PeopleCellProps) {
  const { t } = useTranslation('people')
  const { profile } = useAuth()
  const { isOwner, change, askToDeactivate } = controls
  const [isReactivating, setReactivating] = useState(false)
  // Only 'suspended' counts as shut out: it gives the badge its 'CLOSED' look and turns the button
  // into reactivation. With any other status the button offers deactivation.
  const isSuspended = member.status === 'suspended'
  const mayChange = isOwner && !member.isOwner && member.id !== profile?.id

  async function reactivate() {
    setReactivating(true)
    // Reactivation needs no reason, so an empty one is sent. The flag around this call belongs to
    // this cell, so other rows' buttons do not show as loading.
    await change(() => peopleIdentityService.setUserStatus(member.id, 'active', ''))
    setReactivating(false)
  }

  return (
    <div className={styles.account}>
      <StatusBadge status={isSuspended ? 'CLOSED' : member.status}>
        {t(`status.${member.status}`)}
      </StatusBadge>
      {mayChange && (
        <Button
          variant="ghost"
          size="xs"
          data-folds
          loading={isReactivating}
          onClick={isSuspended ? reactivate : () => askToDeactivate(member)}
        >
          {t(isSuspended ? 'deactivate.reactivate' : 'deactivate.action')}
        </Button>
      )}
    </div>
  )
}
