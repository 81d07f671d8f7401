import type { useAction } from '@/core/useAction'

/** What every part of a page needs to change something: the page's one action, and what follows it. */
export interface Acting {
  action: ReturnType<typeof useAction>
  onSaved: () => Promise<unknown>
  /** What to say when saving fails without a word of its own. */
  failed: string
}
