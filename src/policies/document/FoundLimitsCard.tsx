import { useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { ReferenceSourceFile } from '@/references/referenceLibraryService'
import { Card } from '@/ui/Card'
import styles from '../entries.module.css'
import { findRuleCandidates, type RuleCandidate } from '../finder/ruleFinder'
import type { PolicyRule } from '../policyRule'
import type { PolicyActions } from '../usePolicyActions'
import { FoundLimit } from './FoundLimit'

interface FoundLimitsCardProps {
  referenceId: string
  files: readonly ReferenceSourceFile[]
  rules: readonly PolicyRule[]
  actions: PolicyActions
}

const readText = (files: readonly ReferenceSourceFile[]) =>
  files
    .filter(({ extractionStatus }) => extractionStatus === 'SUCCEEDED')
    .map(({ extractedText }) => extractedText)
    .filter(Boolean)
    .join('\n')

const keyOf = ({ parameterKey, offset, matchedText }: RuleCandidate) =>
  [parameterKey, offset, matchedText].join('|')

export function FoundLimitsCard({ referenceId, files, rules, actions }: FoundLimitsCardProps) {
  const { t } = useTranslation('policies')
  const [dismissed, setDismissed] = useState<ReadonlySet<string>>(new Set())
  const text = readText(files)
  // A sentence may name the same value twice.
  const found = useMemo(
    () => [...new Map(findRuleCandidates(text).map((candidate) => [keyOf(candidate), candidate]))],
    [text],
  )
  const proposed = new Set(rules.map(({ parameterKey, quote }) => `${parameterKey}|${quote}`))
  const visible = found.filter(
    ([key, { parameterKey, sentence }]) =>
      !dismissed.has(key) && !proposed.has(`${parameterKey}|${sentence}`),
  )
  const none = text ? t('document.noneFound') : t('document.noText')
  return (
    <Card title={t('document.foundTitle')}>
      <div className={styles.stack}>
        <p className={styles.detail}>{t('document.foundSubtitle')}</p>
        {visible.length === 0 && none}
        <ul className={styles.entries}>
          {visible.map(([key, candidate]) => (
            <FoundLimit
              key={key}
              name={key}
              referenceId={referenceId}
              candidate={candidate}
              actions={actions}
              onDismiss={() => setDismissed((before) => new Set(before).add(key))}
            />
          ))}
        </ul>
      </div>
    </Card>
  )
}
