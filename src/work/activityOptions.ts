import { codeText } from '@/core/codeText'
import { ACTIVITY_KEYS } from './activities'

/** Every safety activity, for a page that has fetched the texts of `policies`. */
export const activityOptions = (none: string) => [
  { value: '', label: none },
  ...ACTIVITY_KEYS.map((key) => ({ value: key as string, label: codeText('policies', 'activity', key) })),
]
