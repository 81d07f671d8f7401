import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'

/** Why work was stopped. A machine's name is translated by itself, and the code that follows it stays. */
export const StopReason = ({ reason }: { reason: string }) => (
  <DotLine>
    {reason.split(' · ').map((part, place) => (
      // Nothing but its place tells one from another.
      <TranslatedText key={place} text={part} />
    ))}
  </DotLine>
)
