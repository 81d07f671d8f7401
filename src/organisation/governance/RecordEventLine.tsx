import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { TranslatedText } from '@/core/TranslatedText'
import { FromTo } from '@/ui/FromTo'
import type { RecordEvent } from '../governanceRepository'
import styles from './timeline.module.css'

const label = (group: string, code: string) => codeText('governance', group, code)

/** What was said with it. Where something was changed, what was there before stands first. */
function EventNote({ note }: { note: string }) {
  if (!note.includes(' → ')) return <TranslatedText text={note} />
  return note.split('\n').map((line) => {
    const [before, ...now] = line.split(' → ').map((text) => <TranslatedText key={text} text={text} />)
    return (
      <div key={line}>
        <FromTo from={before} to={now.length > 0 && now} />
      </div>
    )
  })
}

/** "Submitted → Awaiting final approval · Sara · User · 3 Mar 2026, 10:00", and what was said with it. */
export function RecordEventLine({ event }: { event: RecordEvent }) {
  const { t, i18n } = useTranslation('governance')
  const { action, toStatus, approvalLevel, actorName, actorRole, at, note } = event
  return (
    <li>
      <strong>{label('timeline.action', action)}</strong>
      {toStatus && action !== 'NOTE' && ` ${t('timeline.to')} ${label('timeline.status', toStatus)}`}
      {approvalLevel && ` (${t(`approval.level.${approvalLevel}`)})`}
      {' · '}
      <bdi>{actorName ?? t('timeline.system')}</bdi>
      {actorRole && ` · ${label('role', actorRole)}`}
      <span className={styles.secondary}>
        {' · '}
        <time>{formatMoment(at, i18n.language)}</time>
      </span>
      {/* Of sharing it is the other person's name. */}
      {note && (
        <div className={styles.quote}>
          {action.endsWith('SHARED') ? <bdi>{note}</bdi> : <EventNote note={note} />}
        </div>
      )}
    </li>
  )
}
