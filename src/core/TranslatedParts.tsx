import type { ReactNode } from 'react'
import { DotLine } from '@/ui/DotLine'
import { TranslatedText } from './TranslatedText'

/** Several texts in one, as "PTW-2031-004 · Grid C4": each is translated by itself, and a code between them stays. */
export const TranslatedParts = ({ text, children }: { text?: string | null; children?: ReactNode }) => (
  <DotLine>
    {text?.split(' · ').map((part, place) => (
      // Nothing but its place tells one from another.
      <TranslatedText key={place} text={part} />
    ))}
    {children}
  </DotLine>
)
