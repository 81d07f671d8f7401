/*
 * Searches the extracted text of a reference's files for limit values and lists those that are
 * still open. The text goes from readText through findRuleCandidates into a Map that drops
 * repeats, then past two filters: what was dismissed here and what a rule already quotes.
 * Dismissals live in component state only, so they are gone once the card unmounts.
 */
import { useCallback, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { ReferenceSourceFile } from '@/references/referenceLibraryService'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import styles from '../entries.module.css'
import { findRuleCandidates, type RuleCandidate } from '../finder/ruleFinder'
import type { PolicyRule } from '@/limits/policyRule'
import { FoundLimit } from './FoundLimit'

interface FoundLimitsCardProps {
  referenceId: string
  files: readonly ReferenceSourceFile[]
  rules: readonly PolicyRule[]
}

/**
 * The newline between files ends a sentence, so none runs from one file into the next.
 */
const readText = (files: readonly ReferenceSourceFile[]) =>
  files
    .filter(({ extractionStatus }) => extractionStatus === 'SUCCEEDED')
    .map(({ extractedText }) => extractedText)
    .filter(Boolean)
    .join('\n')

/** The same for a page's header that comes again, and for a file that was uploaded twice: once is enough. */
const keyOf = ({ parameterKey, matchedText, sentence }: RuleCandidate) =>
  [parameterKey, matchedText, sentence].join('|')

export function FoundLimitsCard({ referenceId, files, rules }: FoundLimitsCardProps) {
  const { t } = useTranslation('policies')
  const [dismissed, setDismissed] = useState<ReadonlySet<string>>(new Set())
  // Works from the previous state and so needs no dependencies; its fixed identity is what lets
  // the memoised entries skip a render.
  const dismiss = useCallback(
    (candidate: RuleCandidate) => setDismissed((before) => new Set(before).add(keyOf(candidate))),
    [],
  )
  const text = readText(files)
  // The text is compared by content, so dismissing an entry does not start the search again.
  const found = useMemo(
    () => [...new Map(findRuleCandidates(text).map((candidate) => [keyOf(candidate), candidate]))],
    [text],
  )
  // The value is left out, so a candidate counts as proposed even if its number was corrected
  // before sending. Two values for one parameter in the same sentence, as in "6 ft (1.8 m)",
  // therefore leave the list together.
  const proposed = new Set(rules.map(({ parameterKey, quote }) => `${parameterKey}|${quote}`))
  const visible = found.filter(
    ([key, { parameterKey, sentence }]) =>
      !dismissed.has(key) && !proposed.has(`${parameterKey}|${sentence}`),
  )
  return (
    <Card title={t('document.foundTitle')} note={t('document.foundSubtitle')}>
      <div className={styles.stack}>
        {visible.length === 0 && <Note>{t(text ? 'document.noneFound' : 'document.noText')}</Note>}
        <ul className={styles.entries}>
          {visible.map(([key, candidate]) => (
            <FoundLimit key={key} referenceId={referenceId} candidate={candidate} onDismiss={dismiss} />
          ))}
        </ul>
      </div>
    </Card>
  )
}
