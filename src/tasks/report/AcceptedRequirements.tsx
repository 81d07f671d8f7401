/*
 * Lists the requirements of a task that were accepted, each with its type, issuing organization
 * and title, or says that there are none.
 */
import { useTranslation } from 'react-i18next'
import type { RequirementSuggestion } from '../taskRepository'
import styles from './report.module.css'

/** Only what somebody has accepted binds anyone. */
export function AcceptedRequirements({ suggestions }: { suggestions: RequirementSuggestion[] }) {
  const { t } = useTranslation('tasks')
  // An accepted suggestion can lack its requirement and then has nothing to print. The
  // `requirement!` below relies on this filter.
  const accepted = suggestions.filter(({ status, requirement }) => status === 'ACCEPTED' && requirement)
  if (!accepted.length) return <p>{t('report.noRequirements')}</p>
  return (
    <ul className={styles.requirements}>
      {accepted.map(({ id, requirement }) => (
        <li key={id}>
          <p className={styles.small}>
            {requirement!.referenceType} · <bdi>{requirement!.issuingOrganization ?? '—'}</bdi>
          </p>
          <p className={styles.requirementTitle}>
            <bdi>{requirement!.title}</bdi>
          </p>
          <p className={styles.acceptance}>{t('report.accepted')}</p>
        </li>
      ))}
    </ul>
  )
}
