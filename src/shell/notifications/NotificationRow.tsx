import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { formatRelativeTime } from '../times'
import { localizeNotification, type Translate } from './localizeNotification'
import type { AppNotification } from './notificationService'
import styles from './NotificationsMenu.module.css'

interface NotificationRowProps {
  notification: AppNotification
  onChoose: () => void
}

export function NotificationRow({ notification, onChoose }: NotificationRowProps) {
  const { t, i18n } = useTranslation('shell')
  const { title, body } = localizeNotification(notification, t as unknown as Translate)
  return (
    <li>
      <button
        type="button"
        className={styles.row}
        data-unread={notification.readAt === null || undefined}
        data-critical={notification.priority === 'CRITICAL' || undefined}
        onClick={onChoose}
      >
        <span className={styles.title}>{title}</span>
        <TranslatedText text={body} className={styles.body} />
        <time dateTime={notification.createdAt} className={styles.time}>
          {formatRelativeTime(notification.createdAt, i18n.language)}
        </time>
      </button>
    </li>
  )
}
