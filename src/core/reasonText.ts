import { codeText } from './codeText'

/** Why work stands still, or why somebody is told. What was chosen, or given by the system itself, is a code among words. */
export const reasonText = (reason: string) =>
  reason
    .split(' · ')
    .map((part) => codeText('shell', 'notifications.reason', part))
    .join(' · ')
