/*
 * Lists written requirements, each followed by its document and clause. `dir="auto"` gives every
 * item the direction of its own text, and `bdi` keeps the bracketed title from disturbing the
 * order of the words around it.
 */
import { useTranslation } from 'react-i18next'
import { clauseMark } from '../limitTexts'
import type { PolicyRule } from '../policyRule'
import styles from './ClauseList.module.css'

/** What the organisation's documents ask for in words. */
export function ClauseList({ clauses }: { clauses: readonly PolicyRule[] }) {
  const { t } = useTranslation('limits')
  return (
    <>
      <h3 className={styles.title}>{t('panel.clausesTitle')}</h3>
      <ul className={styles.list}>
        {clauses.map(({ id, requirementText, referenceTitle, clauseRef }) => (
          <li key={id} dir="auto">
            {requirementText} <bdi>{`(${referenceTitle}${clauseMark(clauseRef)})`}</bdi>
          </li>
        ))}
      </ul>
    </>
  )
}
