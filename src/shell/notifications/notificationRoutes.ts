import { recordPage } from '@/core/recordPages'
import type { AppNotification } from './notificationService'

/** The page that shows what a notification concerns. */
export const routeForNotification = ({
  relatedEntityType,
  relatedEntityId,
}: Pick<AppNotification, 'relatedEntityType' | 'relatedEntityId'>) =>
  recordPage(relatedEntityType, relatedEntityId) ?? '/dashboard'
