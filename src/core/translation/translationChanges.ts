import { createAnnouncer } from '../createAnnouncer'

/** New translations have arrived, or the switch was changed. */
export const { subscribe: subscribeTranslations, announce: announceTranslations } = createAnnouncer()
