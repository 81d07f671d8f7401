import { useEffect, useRef, useState } from 'react'
import { useLoaded } from '@/core/useLoaded'
import { announcePermitNews } from '@/permits/permitNews'
import { notificationService, type AppNotification } from './notificationService'
import { playNotificationChime } from './playNotificationChime'

const NOTIFICATION_POLL_MS = 20_000
const MOST_LISTED = 20

const unreadOf = (list: AppNotification[]) => list.filter(({ readAt }) => readAt === null)

/**
 * Chimes for what is new and unread, and tells the pages that show permits when a notice has come about one. As others are
 * read, older ones come back into the list: they are not new.
 */
function useNews() {
  const before = useRef<AppNotification[] | null>(null)
  return (list: AppNotification[]) => {
    const known = new Set(before.current?.map(({ id }) => id))
    const oldest = before.current?.at(-1)?.createdAt ?? ''
    const news = list.filter(({ id, createdAt }) => !known.has(id) && createdAt > oldest)
    if (unreadOf(news).length > 0) playNotificationChime()
    if (before.current && news.some(({ relatedEntityType }) => relatedEntityType === 'safety_permits'))
      announcePermitNews()
    before.current = list
  }
}

/** The newest notifications, kept fresh. */
export function useNotifications() {
  const spread = useNews()
  const { value, reload } = useLoaded(async () => {
    const result = await notificationService.listRecent(MOST_LISTED)
    if (result.success) spread(result.data)
    return result
  })
  /** Opened here, while the backend may not know it yet. */
  const [opened, setOpened] = useState<readonly string[]>([])
  const [markingAll, setMarkingAll] = useState(false)

  useEffect(() => {
    const timer = setInterval(reload, NOTIFICATION_POLL_MS)
    return () => clearInterval(timer)
  }, [reload])

  const list = (value ?? []).map((one) =>
    opened.includes(one.id) ? { ...one, readAt: one.readAt ?? one.createdAt } : one,
  )

  async function markRead(id: string) {
    setOpened((ids) => [...ids, id])
    const { success } = await notificationService.markRead(id)
    if (!success) setOpened((ids) => ids.filter((other) => other !== id))
  }

  /** Also the older danger that has no place in the list, but none that came after it. */
  async function markAllRead() {
    setMarkingAll(true)
    const { data: danger } = await notificationService.listDanger()
    const older = danger?.filter((one) => list.some(({ createdAt }) => createdAt >= one.createdAt)) ?? []
    for (const id of new Set([...unreadOf(list), ...older].map((one) => one.id)))
      await notificationService.markRead(id)
    await reload()
    setMarkingAll(false)
  }

  return {
    reload,
    list,
    unread: unreadOf(list).length,
    isRead: value !== null,
    markingAll,
    markRead,
    markAllRead,
  }
}
