import { backendService } from '@/core/backendService'

export interface AppNotification {
  id: string
  type: string
  priority: string
  /** The backend's own words, for types that the interface has no text for. */
  title: string
  body: string
  data: Record<string, unknown>
  relatedEntityType: string | null
  relatedEntityId: string | null
  readAt: string | null
  createdAt: string
}

interface NotificationRow {
  id: string
  type: string
  priority: string
  title: string
  body: string | null
  data: Record<string, unknown> | null
  related_entity_type: string | null
  related_entity_id: string | null
  read_at: string | null
  created_at: string
}

const toNotification = (row: NotificationRow): AppNotification => ({
  id: row.id,
  type: row.type,
  priority: row.priority,
  title: row.title,
  body: row.body ?? '',
  data: row.data ?? {},
  relatedEntityType: row.related_entity_type,
  relatedEntityId: row.related_entity_id,
  readAt: row.read_at,
  createdAt: row.created_at,
})

const backend = backendService({ unavailable: 'Notification service unavailable.' })

class NotificationService {
  /** The signed-in person's own, the newest first. */
  listRecent(limit = 20) {
    return backend.ask<NotificationRow[] | null, AppNotification[]>(
      (client) =>
        client.from('notifications').select('*').order('created_at', { ascending: false }).limit(limit),
      { gives: (rows) => (rows ?? []).map(toNotification) },
    )
  }

  markRead(id: string) {
    return backend.act(
      'mark_notification_read',
      { p_notification_id: id },
      { refused: 'Unable to mark this notification as read.' },
    )
  }
}

export const notificationService = new NotificationService()
