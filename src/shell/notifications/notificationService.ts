import { backendService } from '@/core/backendService'
import { now } from '@/core/clock'
import { ok, type ServiceResult } from '@/core/serviceResult'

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

const WEEK_MS = 7 * 24 * 60 * 60_000

const backend = backendService({ unavailable: 'Notification service unavailable.' })

const readNewest = (limit: number, since?: string) =>
  backend.ask<NotificationRow[] | null, AppNotification[]>(
    (client) => {
      const rows = client
        .from('notifications')
        .select('*')
        .order('created_at', { ascending: false })
        .limit(limit)
      return since ? rows.eq('priority', 'CRITICAL').is('read_at', null).gte('created_at', since) : rows
    },
    { gives: (rows) => (rows ?? []).map(toNotification) },
  )

class NotificationService {
  /** The unread ones of danger of the last week, the newest first. */
  listDanger(limit = 1000) {
    return readNewest(limit, new Date(now() - WEEK_MS).toISOString())
  }

  /**
   * The signed-in person's own, the newest first. Unread ones of danger stand above them for a week, in half of the list at
   * most, so that what comes later is still seen.
   */
  async listRecent(limit = 20): Promise<ServiceResult<AppNotification[]>> {
    const [critical, newest] = await Promise.all([this.listDanger(limit / 2), readNewest(limit)])
    if (!critical.success || !newest.success) return critical.success ? newest : critical
    const first = new Set(critical.data.map(({ id }) => id))
    return ok([...critical.data, ...newest.data.filter(({ id }) => !first.has(id))].slice(0, limit))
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
