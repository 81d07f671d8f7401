/*
 * Shows the outcome of an analysis as one status message, followed by links to its sources if
 * there are any.
 */
import { useTranslation } from 'react-i18next'
import { OutsideLink } from '@/ui/OutsideLink'
import type { TaskAnalysisResult } from '../taskRepository'
import styles from './detail.module.css'

/** What the last analysis has done, and where it looked. */
export function AnalysisSummary({ analysis }: { analysis: TaskAnalysisResult }) {
  const { t } = useTranslation('tasks')
  const { provider, suggestionsCreated, externalAdded, web, sources } = analysis
  // i18next picks the plural form from count, so the number of suggestions governs the wording and
  // external is merely inserted.
  const summary = t('analysisSummary', {
    provider: provider ?? '',
    count: suggestionsCreated,
    external: externalAdded,
  })
  // The status role lets screen readers announce the text without moving the focus. Addresses
  // serve as list keys and so must not repeat.
  return (
    <div role="status" className={styles.analysis}>
      {`${summary} ${t(web ? 'analysisWeb' : 'analysisNoWeb')}`}
      {sources.length > 0 && (
        <ul>
          {sources.map(({ url, title }) => (
            <li key={url}>
              <OutsideLink address={url}>{title}</OutsideLink>
            </li>
          ))}
        </ul>
      )}
    </div>
  )
}
