import { LinkButton } from '@/ui/LinkButton'
import { Notice } from '@/ui/Notice'
import { describeBlocker } from '../describeBlocker'
import type { PermitBlocker } from '../permitRecords'

interface BlockersProps {
  title: string
  blockers: PermitBlocker[]
  /** Leads to where one of them can be met. None where it is not met on this page. */
  wayTo: (code: string) => (() => void) | undefined
}

/** What stands in a permit's way. */
export const Blockers = ({ title, blockers, wayTo }: BlockersProps) => (
  <Notice tone="danger" title={title}>
    <ul>
      {blockers.map((blocker) => {
        const text = describeBlocker(blocker)
        const lead = wayTo(blocker.code)
        return (
          <li key={JSON.stringify(blocker)}>
            {lead ? <LinkButton onClick={lead}>{text}</LinkButton> : text}
          </li>
        )
      })}
    </ul>
  </Notice>
)
