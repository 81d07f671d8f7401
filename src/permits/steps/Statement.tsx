import type { ReactNode } from 'react'

export const STATEMENT = 'permit-step-statement'

/** What somebody signs: the button that does it says it, too. */
export const Statement = ({ children }: { children: ReactNode }) => (
  <p id={STATEMENT} data-read>
    {children}
  </p>
)
