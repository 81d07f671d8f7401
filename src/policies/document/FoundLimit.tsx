/*
 * Draws one found value as a list entry: the value beside the baseline, its sentence with the
 * matched part marked, and two fields for correcting it. Proposing sends what the fields hold at
 * that moment, while the whole sentence goes along unchanged as the quote. Dismissing only hands
 * the candidate back to the parent, which decides what stays in the list.
 */
import { memo, useId } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ShortFields } from '@/ui/ShortFields'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import styles from '../entries.module.css'
import type { Comparison, RuleCandidate } from '../finder/ruleFinder'
import { findGovernedParameter } from '@/limits/governedParameters'
import { ActionButton } from '../rules/ActionButton'
import { useLimitTexts } from '@/limits/useLimitTexts'
import { BaselineLine } from './BaselineLine'
import { useLimitProposal } from './useLimitProposal'

/**
 * These are badge looks, not rule states: a stricter value is shown as APPROVED_ACTIVE although
 * nobody has approved it yet.
 */
const STATUS: Record<Comparison, string> = {
  STRICTER: 'APPROVED_ACTIVE',
  SAME: 'neutral',
  LOOSER: 'REJECTED',
}

interface FoundLimitProps {
  referenceId: string
  candidate: RuleCandidate
  /**
   * Takes the candidate as an argument, so the parent can give one fixed function to all entries
   * and memo can skip those whose props stay the same.
   */
  onDismiss: (candidate: RuleCandidate) => void
}

/** A value that the text seems to set: to be checked, corrected and proposed, or put aside. */
export const FoundLimit = memo(function FoundLimit({ referenceId, candidate, onDismiss }: FoundLimitProps) {
  const { t } = useTranslation(['policies', 'limits'])
  // Sets apart the field names and the action key of each entry. With a shared key, all Propose
  // buttons would show as loading while one runs.
  const id = useId()
  const propose = useLimitProposal(referenceId)
  const { parameterKey, value, sentence, matchedText, comparison } = candidate
  // Only the first occurrence is marked; the others are joined in again. "30 min or 30 min" gives
  // an empty before and an after of " or " and "", which becomes " or 30 min".
  const [before = '', ...after] = sentence.split(matchedText)
  // The fields work on text, so the number becomes a string here and useLimitProposal parses it
  // again.
  const { values, field } = useFields({ value: String(value), clauseRef: '' })
  // The assertion rests on findRuleCandidates having copied the key from GOVERNED_PARAMETERS, its
  // default list.
  const parameter = findGovernedParameter(parameterKey)!
  const texts = useLimitTexts(parameter)
  return (
    <li className={styles.entry}>
      <div className={styles.line}>
        <span>
          <strong>{texts.name}</strong> ({t(`activity.${parameter.activityKey}`)}):
        </span>
        <strong>{texts.withUnit(value)}</strong>
        <StatusBadge status={STATUS[comparison]}>{t(`comparison.${comparison}`)}</StatusBadge>
      </div>
      <BaselineLine parameter={parameter} />
      <p className={styles.quote}>
        <bdi>
          “{before}
          {/* A row of a table holds the law's value too. */}
          <mark>{matchedText}</mark>
          {after.join(matchedText)}”
        </bdi>
      </p>
      <div className={styles.controls} data-align="end">
        <ShortFields>
          <TextField
            {...field('value')}
            name={`${id}value`}
            type="number"
            label={t('document.valueIn', { unit: t(`limits:unit.${parameter.unit}`) })}
          />
          <TextField {...field('clauseRef')} name={`${id}clause`} label={t('document.clauseRef')} />
        </ShortFields>
        <ActionButton
          sends
          action={`propose ${id}`}
          operation={() =>
            propose(values.value, {
              parameterKey,
              clauseRef: values.clauseRef,
              quote: sentence,
              origin: 'RULE_FINDER',
            })
          }
        >
          {t('document.propose')}
        </ActionButton>
        <Button variant="ghost" onClick={() => onDismiss(candidate)}>
          {t('document.dismiss')}
        </Button>
      </div>
    </li>
  )
})
