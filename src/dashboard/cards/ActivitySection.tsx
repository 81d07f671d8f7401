import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { reasonText } from '@/core/reasonText'
import { recordPage } from '@/core/recordPages'
import { TranslatedParts } from '@/core/TranslatedParts'
import { DotLine } from '@/ui/DotLine'
import { FromTo } from '@/ui/FromTo'
import { PageLink } from './PageLink'
import styles from './sections.module.css'
import type { ActivityEntry } from './sectionsService'

/** A state's name, which some kinds of record have of their own. */
function stateText(type: string, state: string) {
  const code = `${type}_${state}`
  const own = codeText('governance', 'timeline.status', code)
  return own === code ? codeText('governance', 'timeline.status', state) : own
}

/** The record's name comes first, then what was said. */
const noteText = (note: string) => note.replace(/: .*/s, (said) => `: ${reasonText(said.slice(2))}`)

/** What happened last, in the words of the records' own activity logs. */
export function ActivitySection({ activity }: { activity: ActivityEntry[] }) {
  const { t, i18n } = useTranslation(['dashboard', 'governance'])
  if (activity.length === 0) return <p>{t('sec.noActivity')}</p>
  return activity.map(({ at, type, id, action, to, actor, note }, place) => (
    <p key={place}>
      <DotLine>
        {formatMoment(at, i18n.language, 'short')}
        <PageLink page={recordPage(type, id) ?? '/'} id={id}>
          {codeText('dashboard', 'sec.type', type)}
        </PageLink>
        <FromTo from={codeText('governance', 'timeline.action', action)} to={to && stateText(type, to)} />
        {actor || '—'}
        {note && (
          <span className={styles.secondary}>
            <TranslatedParts text={noteText(note)} />
          </span>
        )}
      </DotLine>
    </p>
  ))
}
