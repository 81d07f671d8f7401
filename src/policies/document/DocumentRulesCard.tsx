/*
 * Lists the rules taken from one document, whatever their status, with their history and the
 * controls to decide them. The card handles the empty list and the note on who may decide, and
 * DocumentRule words a single entry.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import styles from '../entries.module.css'
import { clauseMark } from '@/limits/limitTexts'
import type { PolicyRule } from '@/limits/policyRule'
import { DecidersNote } from '../rules/DecidersNote'
import { RuleControls } from '../rules/RuleControls'
import { useLimitRuleText } from '../rules/useLimitRuleText'

interface DocumentRulesCardProps {
  rules: readonly PolicyRule[]
}

export function DocumentRulesCard({ rules }: DocumentRulesCardProps) {
  const { t } = useTranslation('policies')
  return (
    <Card title={t('document.rulesTitle')}>
      {rules.length === 0 && <Note>{t('document.noRules')}</Note>}
      <div className={styles.stack}>
        {rules.length > 0 && <DecidersNote />}
        <ul className={styles.entries}>
          {rules.map((rule) => (
            <DocumentRule key={rule.id} rule={rule} />
          ))}
        </ul>
      </div>
    </Card>
  )
}

function DocumentRule({ rule }: { rule: PolicyRule }) {
  const { t } = useTranslation('policies')
  // Gives nothing for a rule that is not a limit, and the clause text below then takes its place.
  const limit = useLimitRuleText(rule)
  // Put together for limits as well, where it goes unused.
  const clause = `${codeText('policies', 'activity', rule.activityKey ?? '')}: ${rule.requirementText}`
  // Who decided and the note are missing while a rule waits. Such gaps are filtered out before
  // joining, so no stray separators appear.
  const history = [
    t('pending.proposedBy', { name: rule.proposedByName || '—' }),
    rule.decidedByName && t('document.decidedBy', { name: rule.decidedByName }),
    rule.decisionNote,
  ]
  return (
    <li className={styles.entry}>
      <div className={styles.line}>
        <StatusBadge status={rule.status}>{t(`ruleStatus.${rule.status}`)}</StatusBadge>
        <span>
          <strong>{limit ?? clause}</strong>
          {clauseMark(rule.clauseRef)}
        </span>
      </div>
      <Note>{history.filter(Boolean).join(' · ')}</Note>
      <RuleControls rule={rule} />
    </li>
  )
}
