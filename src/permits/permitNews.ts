import { createAnnouncer } from '@/core/createAnnouncer'

/** Somebody was told of a permit: what a page shows of it may no longer be so. */
export const { announce: announcePermitNews, subscribe: subscribePermitNews } = createAnnouncer()
