import { Notice } from '@/ui/Notice'
import { FailureText } from './FailureText'

/** What the backend would answer to what a page offers, said before anybody fills it in. */
export const RefusalAhead = ({ children }: { children: string }) => (
  <Notice tone="warning">
    <FailureText>{children}</FailureText>
  </Notice>
)
