import { codeText } from '@/core/codeText'

const GROUPS = ['trigger', 'closure', 'route.role', 'blocker'] as const

/** A reason that was chosen, or given by the system itself, is a code. Of work that several people stopped it stands among words. */
export const reasonText = (reason: string) =>
  reason
    .split(' · ')
    .map(
      (part) => GROUPS.map((group) => codeText('permits', group, part)).find((text) => text !== part) ?? part,
    )
    .join(' · ')
