/*
 * Lists what was done to a reference, by whom and when, in the order in which the entries arrive.
 * It holds no state and loads nothing itself.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { dateLocaleFor } from '@/core/translations'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import type { ReferenceAuditEntry } from '../referenceLibraryService'
import styles from './detail.module.css'

export function AuditTrailCard({ entries }: { entries: ReferenceAuditEntry[] }) {
  const { t, i18n } = useTranslation('references')
  // An entry without an actor's name drops the dash too. The name stands in a bdi element so that
  // its writing direction cannot reorder the text around it. The time is shown in the browser's
  // time zone, in the format of the reader's language.
  return (
    <Card title={t('auditTrailTitle')}>
      {entries.length === 0 && <Note>{t('noAuditEntries')}</Note>}
      <ol className={styles.trail}>
        {entries.map(({ id, action, actorName, createdAt }) => (
          <li key={id}>
            <strong>{codeText('references', 'auditAction', action)}</strong>
            {actorName && (
              <>
                {' - '}
                <bdi>{actorName}</bdi>
              </>
            )}
            <div className={styles.secondary}>
              {new Date(createdAt).toLocaleString(dateLocaleFor(i18n.language))}
            </div>
          </li>
        ))}
      </ol>
    </Card>
  )
}
