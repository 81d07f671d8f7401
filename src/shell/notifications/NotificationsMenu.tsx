/*
 * Shows the bell with its unread mark and, once pressed, a panel with the list. useNotifications
 * holds the notices and does the reading and marking; this component keeps only whether the panel
 * is open. Opening it asks for fresh notices, and choosing one closes the panel, marks the notice
 * and goes to its page.
 */
import { Bell, CheckCheck } from 'lucide-react'
import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { Button } from '@/ui/Button'
import { IconButton } from '@/ui/IconButton'
import { PopupPanel } from '@/ui/PopupPanel'
import { NotificationRow } from './NotificationRow'
import { routeForNotification } from './notificationRoutes'
import type { AppNotification } from './notificationService'
import styles from './NotificationsMenu.module.css'
import { useNotifications } from './useNotifications'

/** The bell: how many are unread, and what they say. */
export function NotificationsMenu() {
  const { t } = useTranslation('shell')
  const navigate = useNavigate()
  // Gives the panel the button it belongs to.
  const trigger = useRef<HTMLButtonElement>(null)
  const [isOpen, setOpen] = useState(false)
  const { reload, list, unread, isRead, markingAll, markRead, markAllRead } = useNotifications()

  // From 10 on the mark is '9+'. Zero becomes an empty string and then undefined, so both
  // attributes disappear and no '0' is shown.
  const badge = unread > 9 ? '9+' : String(unread || '') || undefined

  function handleBell() {
    // Reloads when opening, not when closing. Nothing waits for the answer: the panel appears at
    // once with the notices already held and changes when new ones arrive.
    if (!isOpen) void reload()
    setOpen(!isOpen)
  }

  function handleChoice(notification: AppNotification) {
    setOpen(false)
    // A notice that has been read is not reported again. The call isn't awaited, so a slow answer
    // doesn't hold up the page.
    if (notification.readAt === null) void markRead(notification.id)
    // Some routes name only a page, such as /incidents, so the record's id travels in the
    // navigation state beside the path.
    void navigate(routeForNotification(notification), {
      state: { isNotified: true, record: notification.relatedEntityId },
    })
  }

  // The panel exists only while open. With an empty list, isRead decides between 'no
  // notifications' and 'loading', so that a list not yet read isn't reported as empty.
  return (
    <>
      <IconButton
        ref={trigger}
        label={t('notificationsLabel')}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        aria-description={badge}
        data-unread={badge}
        className={styles.bell}
        onClick={handleBell}
      >
        <Bell size={20} aria-hidden />
      </IconButton>
      {isOpen && (
        <PopupPanel
          trigger={trigger}
          side="below"
          width={360}
          minHeight={240}
          label={t('notificationsLabel')}
          onClose={() => setOpen(false)}
        >
          <header className={styles.header}>
            <h2>{t('notificationsLabel')}</h2>
            {unread > 0 && (
              <Button size="xs" variant="ghost" loading={markingAll} onClick={markAllRead}>
                <CheckCheck size={16} aria-hidden />
                {t('notifications.markAllRead')}
              </Button>
            )}
          </header>
          {list.length === 0 && (
            <p className={styles.none}>{isRead ? t('noNotifications') : t('notifications.loading')}</p>
          )}
          <ul className={styles.list}>
            {list.map((notification) => (
              <NotificationRow
                key={notification.id}
                notification={notification}
                onChoose={() => handleChoice(notification)}
              />
            ))}
          </ul>
        </PopupPanel>
      )}
    </>
  )
}
