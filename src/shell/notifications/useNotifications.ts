import { useEffect, useRef, useState } from 'react'
import { useLoaded } from '@/core/useLoaded'
import { announcePermitNews } from '@/permits/permitNews'
import { notificationService, type AppNotification } from './notificationService'
import { playNotificationChime } from './playNotificationChime'

const NOTIFICATION_POLL_MS = 20_000
const MOST_LISTED = 20

const unreadOf = (list: AppNotification[]) => list.filter(({ readAt }) => readAt === null)

/** Chimes when more is unread than before. A full list cannot grow, so there a new one at its top counts. */
function useChime() {
  const heard = useRef({ unread: 0, newest: '' })
  return (list: AppNotification[]) => {
    const unread = unreadOf(list).length
    const newest = list[0]?.id ?? ''
    const isNewInFull = unread === MOST_LISTED && newest !== heard.current.newest
    if (unread > heard.current.unread || isNewInFull) playNotificationChime()
    heard.current = { unread, newest }
  }
}

/** Tells the pages that show permits when a notice has come about one. */
function useNews() {
  const known = useRef<Set<string> | null>(null)
  return (list: AppNotification[]) => {
    const isNews = ({ id, relatedEntityType }: AppNotification) =>
      relatedEntityType === 'safety_permits' && !known.current!.has(id)
    if (known.current && list.some(isNews)) announcePermitNews()
    known.current = new Set(list.map(({ id }) => id))
  }
}

/** The newest notifications, kept fresh. */
export function useNotifications() {
  const listen = useChime()
  const spread = useNews()
  const { value, loading, reload } = useLoaded(async () => {
    const result = await notificationService.listRecent(MOST_LISTED)
    if (result.success) {
      listen(result.data)
      spread(result.data)
    }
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

  async function markAllRead() {
    setMarkingAll(true)
    for (const { id } of unreadOf(list)) await notificationService.markRead(id)
    await reload()
    setMarkingAll(false)
  }

  return {
    reload,
    list,
    unread: unreadOf(list).length,
    loading: loading && !value,
    markingAll,
    markRead,
    markAllRead,
  }
}
