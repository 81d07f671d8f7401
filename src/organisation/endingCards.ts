import { afterPage, beforeOpened } from '@/core/fetchedParts'

// The cards at the end of a record.

export const ScopeCard = afterPage(async () => (await import('./ScopeCard')).ScopeCard)

export const RecordSharingCard = afterPage(
  async () => (await import('./RecordSharingCard')).RecordSharingCard,
)

export const AttachmentsCard = beforeOpened(async () => (await import('./AttachmentsCard')).AttachmentsCard)

export const RecordTimelineCard = afterPage(
  async () => (await import('./RecordTimelineCard')).RecordTimelineCard,
)
