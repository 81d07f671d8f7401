/*
 * Lists the rules that await a decision, each with its document, proposer and quote, and with
 * RuleControls below. The card keeps no list of its own but filters the rules it is given, so a
 * decided rule leaves it once the parent passes the new status.
 */
import { useTranslation } from 'react-i18next'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import styles from '../entries.module.css'
import { clauseMark } from '@/limits/limitTexts'
import type { PolicyRule } from '@/limits/policyRule'
import { DecidersNote } from '../rules/DecidersNote'
import { RuleControls } from '../rules/RuleControls'
import { useLimitRuleText } from '../rules/useLimitRuleText'

interface WaitingRulesCardProps {
  rules: readonly PolicyRule[]
}

export function WaitingRulesCard({ rules }: WaitingRulesCardProps) {
  const { t } = useTranslation('policies')
  // RuleControls also handles active rules, so this filter alone keeps those off the card.
  const waiting = rules.filter(({ status }) => status === 'UNDER_REVIEW')
  return (
    <Card title={t('pending.title')}>
      {waiting.length === 0 && <Note>{t('pending.empty')}</Note>}
      <div className={styles.stack}>
        {waiting.length > 0 && <DecidersNote />}
        <ul className={styles.entries}>
          {waiting.map((rule) => (
            <WaitingRule key={rule.id} rule={rule} />
          ))}
        </ul>
      </div>
    </Card>
  )
}

/**
 * A component of its own because it calls a hook for each rule, which React does not allow inside
 * a map over a list that changes in length.
 */
function WaitingRule({ rule }: { rule: PolicyRule }) {
  const { t } = useTranslation('policies')
  const limit = useLimitRuleText(rule)
  // An empty name gets the dash too, which ?? would let through.
  const proposer = t('pending.proposedBy', { name: rule.proposedByName || '—' })
  return (
    <li className={styles.entry}>
      <div className={styles.line}>
        <StatusBadge status="UNDER_REVIEW">{t(`kind.${rule.kind}`)}</StatusBadge>
        <strong>
          <bdi>{limit ?? rule.requirementText}</bdi>
        </strong>
      </div>
      <Note>
        <bdi>{`${rule.referenceTitle}${clauseMark(rule.clauseRef)}`}</bdi> · {proposer}
      </Note>
      {rule.quote && (
        <p className={styles.quote}>
          <bdi>“{rule.quote}”</bdi>
        </p>
      )}
      <RuleControls rule={rule} />
    </li>
  )
}
