/*
 * Shows one portal account with its name, address and status, and a button to disable or enable it
 * where that applies. The line keeps no state: the click hands an operation to the panel's run,
 * whose reload brings the changed user back as a prop.
 */
import { useTranslation } from 'react-i18next'
import { type PortalUser, portalService } from '@/core/portalService'
import { DotLine } from '@/ui/DotLine'
import { Button } from '@/ui/Button'
import { Line } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import type { RunInPortal } from './PortalAdminPanel'

/**
 * Translates account statuses into badge statuses. An expired invitation keeps the PENDING badge,
 * and only its wording differs.
 */
const BADGES = { active: 'ACTIVE', invited: 'PENDING', disabled: 'CLOSED' }

interface PortalUserLineProps {
  user: PortalUser
  canManage: boolean
  busy: string | null
  run: RunInPortal
}

export function PortalUserLine({ user, canManage, busy, run }: PortalUserLineProps) {
  const { t } = useTranslation('registers')
  const { id, status, invitationExpired, activatedAt } = user
  // An invited account also gets 'active' here, but maySwitch is false for it, so no button can
  // send that value. A disabled account needs an activatedAt to be enabled.
  const switchTo = status === 'active' ? 'disabled' : 'active'
  // Whoever never came is invited again, not enabled.
  const maySwitch = canManage && (status === 'active' || (status === 'disabled' && activatedAt !== null))
  return (
    <Line
      end={
        maySwitch && (
          <Button
            size="sm"
            variant="ghost"
            loading={busy === `account ${id}`}
            onClick={() => run(`account ${id}`, () => portalService.setUserStatus(id, switchTo))}
          >
            {t(status === 'active' ? 'contractors.portal.disable' : 'contractors.portal.enable')}
          </Button>
        )
      }
    >
      <DotLine>
        <bdi>{user.fullName}</bdi>
        <bdi>{user.email}</bdi>
      </DotLine>
      <StatusBadge status={BADGES[status]}>
        {status === 'invited' && invitationExpired
          ? t('contractors.portal.expired')
          : t(`contractors.portal.statuses.${status}`)}
      </StatusBadge>
    </Line>
  )
}
