import { useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { isPermitsOnlyRole } from '@/core/roles'
import { useShownTexts } from '@/core/useShownTexts'
import { LinkButton } from '@/ui/LinkButton'
import { Notice } from '@/ui/Notice'
import { blockerText } from '../blockerText'
import type { PermitBlocker } from '../permitRecords'

interface BlockersProps {
  title: string
  tone?: 'danger' | 'warning'
  blockers: PermitBlocker[]
  /** Leads to where one of them can be met. None where it is not met on this page. */
  wayTo: (code: string) => (() => void) | undefined
}

/** These are named by what they are. People and companies keep their names. */
const NAMED_IN_WORDS = ['ASSET_NOT_AVAILABLE', 'ISOLATION_NOT_VERIFIED']

function Blocker({ blocker, lead }: { blocker: PermitBlocker; lead?: () => void }) {
  // A machine's code follows its name.
  const words = NAMED_IN_WORDS.includes(blocker.code) ? blocker.name?.split(' · ') : null
  const name = useShownTexts(words ?? []).join(' · ')
  const text = blockerText({ ...blocker, name: name || blocker.name })
  return lead ? <LinkButton onClick={lead}>{text}</LinkButton> : text
}

/** What stands in a permit's way. */
export function Blockers({ title, tone = 'danger', blockers, wayTo }: BlockersProps) {
  const { profile } = useAuth()
  const navigate = useNavigate()
  const toLiftPlans = isPermitsOnlyRole(profile?.roleKey, profile?.isOwner)
    ? undefined
    : () => navigate('/lift-plans')
  return (
    <Notice tone={tone} title={title}>
      <ul>
        {blockers.map((blocker) => (
          <li key={JSON.stringify(blocker)}>
            <Blocker
              blocker={blocker}
              lead={blocker.code === 'LIFT_PLAN_NOT_APPROVED' ? toLiftPlans : wayTo(blocker.code)}
            />
          </li>
        ))}
      </ul>
    </Notice>
  )
}
