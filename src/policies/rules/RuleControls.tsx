/*
 * Offers what the rule's status allows: approving or rejecting while it waits, retiring while it
 * is active, and nothing otherwise. One text field serves both cases, as a note on the decision or
 * as the reason for retiring. The buttons are ActionButtons, so a PolicyActionsContext provider
 * has to stand above this component.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ButtonRow } from '@/ui/ButtonRow'
import { Note } from '@/ui/Note'
import { TextField } from '@/ui/TextField'
import styles from '../entries.module.css'
import type { PolicyRule } from '@/limits/policyRule'
import { policyService } from '@/limits/policyService'
import { ActionButton } from './ActionButton'
import { useLimitRuleText } from './useLimitRuleText'

interface RuleControlsProps {
  rule: PolicyRule
}

/** What can be done with a rule now: decide about it, or end it. Nobody decides about their own. */
export function RuleControls({ rule }: RuleControlsProps) {
  const { t } = useTranslation('policies')
  const { profile } = useAuth()
  const [words, setWords] = useState('')
  // Which rule is approved, for whoever only hears the button.
  const name = useLimitRuleText(rule) ?? rule.requirementText ?? undefined
  const isWaiting = rule.status === 'UNDER_REVIEW'
  // The early returns stand below the hooks, which React needs in the same order at each render,
  // even after the status has changed.
  if (!isWaiting && rule.status !== 'APPROVED_ACTIVE') return null
  // Holds back waiting rules only; once a rule is active, its proposer gets the controls for
  // retiring it.
  if (isWaiting && rule.proposedBy === profile?.id) return <Note>{t('pending.ownRule')}</Note>

  // The key names both decision and rule, so of all the buttons on the page only the pressed one
  // shows as loading.
  const decision = (decided: 'APPROVED' | 'REJECTED') => ({
    action: `${decided} ${rule.id}`,
    // The note may be empty here, whereas retiring stays disabled until the text holds more than
    // spaces.
    operation: () => policyService.decide(rule.id, decided, words),
  })
  return (
    <div role="group" aria-label={name} className={styles.controls} data-align="end">
      <TextField
        label={isWaiting ? t('pending.note') : t('document.retireReason')}
        name={`words-${rule.id}`}
        value={words}
        onChange={(event) => setWords(event.target.value)}
      />
      {isWaiting ? (
        <ButtonRow areApart>
          <ActionButton {...decision('APPROVED')}>{t('pending.approve')}</ActionButton>
          <ActionButton {...decision('REJECTED')} variant="danger">
            {t('pending.reject')}
          </ActionButton>
        </ButtonRow>
      ) : (
        <ActionButton
          action={`retire ${rule.id}`}
          operation={() => policyService.retire(rule.id, words)}
          variant="ghost"
          disabled={!words.trim()}
        >
          {t('document.retire')}
        </ActionButton>
      )}
    </div>
  )
}
