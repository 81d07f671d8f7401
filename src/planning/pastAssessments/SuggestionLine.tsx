/*
 * Draws one suggested hazard as a line to tick: its text, whether it would be added or merged, its
 * origin and likeness, and its risk before and after controls. The tick itself is held by the
 * parent, which is told of a click through onToggle.
 */
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { isArabic } from '@/core/translations'
import { DotLine } from '@/ui/DotLine'
import { FromTo } from '@/ui/FromTo'
import { TickBox } from '@/ui/TickBox'
import { conceptLabel } from './concepts'
import type { PastMatch } from './matchPastAssessments'
import styles from './pastAssessments.module.css'

interface SuggestionLineProps {
  id: string
  match: PastMatch
  /** That of the hazard into which it would go. */
  mergesInto?: string
  isTicked: boolean
  disabled: boolean
  onToggle: () => void
}

/**
 * Gives null as soon as one of the two numbers is null, so that half a rating is never shown. The
 * caller puts a dash in place of a missing initial rating and passes a missing final one on. The
 * fixed direction keeps severity first in Arabic text too: 4 and 3 read 4×3.
 */
const pair = (severity: number | null, likelihood: number | null) =>
  severity && likelihood && <bdi dir="ltr">{`${severity}×${likelihood}`}</bdi>

/** A hazard of an earlier assessment, where it comes from, and what was done against it there. */
export function SuggestionLine({ id, match, mergesInto, isTicked, disabled, onToggle }: SuggestionLineProps) {
  const { t, i18n } = useTranslation('methodStatements')
  const { kind, entry, stepScore, sharedConcepts } = match
  const lang = isArabic(i18n.language) ? 'ar' : 'en'
  // Arabic lists take the Arabic comma. Without shared concepts this is an empty string, and the
  // part of the line that names them is left out.
  const shared = sharedConcepts.map((key) => conceptLabel(key, lang)).join(lang === 'ar' ? '، ' : ', ')
  return (
    <li>
      <label htmlFor={id} className={styles.suggestion}>
        <TickBox aria-label={entry.hazardText} checked={isTicked} disabled={disabled} onChange={onToggle} />
        <span>
          <strong>
            <TranslatedText text={entry.hazardText} />
          </strong>
          <DotLine>
            {kind === 'MERGE' ? t('past.merge', { hazard: mergesInto }) : t('past.add')}
            {t('past.from', {
              source: entry.sourceTitle,
              step: entry.stepText,
              score: Math.round(stepScore * 100),
            })}
            {shared && t('past.sharedBy', { list: shared })}
          </DotLine>
          <small>
            <DotLine>
              <FromTo
                from={pair(entry.initialSeverity, entry.initialLikelihood) || '—'}
                to={pair(entry.finalSeverity, entry.finalLikelihood)}
              />
              {entry.controls.length > 0 && <TranslatedText text={entry.controls.join('؛ ')} />}
            </DotLine>
          </small>
        </span>
      </label>
    </li>
  )
}
