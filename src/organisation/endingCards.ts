import { afterPage } from '@/core/fetchedParts'

// The cards at the end of a record's page.

export const ScopeCard = afterPage(async () => (await import('./ScopeCard')).ScopeCard)

export const RecordSharingCard = afterPage(
  async () => (await import('./RecordSharingCard')).RecordSharingCard,
)
