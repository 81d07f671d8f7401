/*
 * Shows one notification as a button in the list. The sent data passes through useShownData, which
 * puts its free texts into the reader's language, then through localizeNotification, which builds
 * the title and body from it. Names of people and companies are kept out of translation on both
 * ways, in the subject and in the finished body.
 */
import { useTranslation } from 'react-i18next'
import { reasonText } from '@/core/reasonText'
import { TranslatedText } from '@/core/TranslatedText'
import { useShownTexts } from '@/core/useShownTexts'
import { formatRelativeTime } from '../times'
import { localizeNotification, type Translate } from './localizeNotification'
import type { AppNotification } from './notificationService'
import styles from './NotificationsMenu.module.css'

interface NotificationRowProps {
  notification: AppNotification
  onChoose: () => void
}

/** They name a person or a company, and a translated name means nobody. */
const isAboutSomebody = ({ type }: AppNotification) =>
  /^(?:COMPETENCY|CONTRACTOR|DATA_SUBJECT|MEDICAL|PERSON|ROLLCALL|WORKER_CREDENTIAL)_/.test(type)

/**
 * Lets through only what somebody wrote: 'Crane 4' stays, while a bare code such as 'NEW_HAZARD'
 * and anything that is no string become empty and are not put up for translation.
 */
const written = (value: unknown) => (typeof value === 'string' && !/^[A-Z_]+$/.test(value) ? value : '')

/** What it names, and why, in the reader's language: the sentence around them is in it already. */
function useShownData(notification: AppNotification) {
  // The original data stays the fallback below. A subject that was left out or has no text joins
  // to an empty string, and the sent value takes over, so codes reach localizeNotification
  // unchanged.
  const { data } = notification
  // An empty certificateType also gives way to credential; whichever is found is handed on as
  // certificateType.
  const certificate = data.certificateType || data.credential
  // A machine's number may follow its name.
  const subject = useShownTexts(isAboutSomebody(notification) ? [] : written(data.subject).split(' · '))
  // The certificate must stay first, even when empty: the result is taken apart by position, and
  // without it the first part of the reason would be shown as the certificate.
  const [shownCertificate, ...reason] = useShownTexts([
    written(certificate),
    ...reasonText(written(data.reason)).split(' · '),
  ])
  return {
    ...data,
    subject: subject.join(' · ') || data.subject,
    certificateType: shownCertificate || certificate,
    reason: reason.join(' · ') || data.reason,
  }
}

/**
 * The data attributes turn into undefined instead of false, because React would write out
 * data-unread="false", which a style for the mere attribute still matches.
 */
export function NotificationRow({ notification, onChoose }: NotificationRowProps) {
  const { t, i18n } = useTranslation('shell')
  const data = useShownData(notification)
  // Needs the shown data and not the notification's own, or the sentence would mix two languages.
  const { title, body } = localizeNotification({ ...notification, data }, t as unknown as Translate)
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
        {isAboutSomebody(notification) ? (
          <bdi className={styles.body}>{body}</bdi>
        ) : (
          <TranslatedText text={body} className={styles.body} />
        )}
        <time dateTime={notification.createdAt} className={styles.time}>
          {formatRelativeTime(notification.createdAt, i18n.language)}
        </time>
      </button>
    </li>
  )
}
