/*
 * Shows the name and origin of a hazard and, if a model made a suggestion, its numbers, reason and
 * measures with a button to accept them. What appears depends on `ratingBasis`: once it is `AI`,
 * the suggestion has become the rating, and only its reason remains. Accepting goes through
 * `turns` to the repository; nothing is changed in the row here.
 */
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { FromTo } from '@/ui/FromTo'
import { methodStatementRepository } from '../methodStatementRepository'
import type { RiskAssessmentRow } from '../riskAssessmentRecords'
import { hazardName } from './hazardSteps'
import { LevelChip } from './LevelChip'
import styles from './rating.module.css'
import type { SourceNames } from './useSourceNames'
import type { Turns } from './useTurns'

interface HazardTextProps {
  row: RiskAssessmentRow
  names: SourceNames
  /** None where nothing can be accepted. */
  turns?: Turns
}

/** A hazard, where it comes from, and what a model proposes for it. */
export function HazardText({ row, names, turns }: HazardTextProps) {
  const { t, i18n } = useTranslation(['methodStatements', 'common'])
  // `ratingNote` is quoted only if the basis is `REVIEWER`; `aiRationale` belongs to the
  // suggestion and stays visible after it was accepted.
  const { id, aiRationale, ratingBasis, ratingNote } = row
  // Becomes `data-out` for the styles. The `|| undefined` makes React leave the attribute out,
  // where `false` would be written as the text "false" and still match a selector for its
  // presence.
  const isOut = row.applicability === 'NOT_APPLICABLE'
  // Once accepted, its numbers are the rating, and the reason stands behind them.
  const isAccepted = ratingBasis === 'AI'
  // The initial severity alone decides whether there are numbers. If it is 4 and the other three
  // are null, the line is filled with 4, -, - and -.
  const hasNumbers = row.suggestedInitialSeverity !== null && !isAccepted
  // While a hazard is still to confirm, its levels before and after appear here, since the rating
  // fields are hidden until it is confirmed or edited. The suggestion box needs numbers or a
  // reason; measures alone do not open it. The measures serve as keys, so they should differ
  // within a row. The button's busy key `<id>-ai` is separate from the one for saving, so each
  // button shows only its own progress.
  return (
    <div className={styles.hazard} data-out={isOut || undefined}>
      <strong>
        <TranslatedText text={hazardName(row, i18n.language)} />
      </strong>
      <small>
        <DotLine>
          {row.hazardCode}
          {names.sourceName(row)}
          {ratingBasis && t(`ratingBasis.${ratingBasis}`)}
        </DotLine>
      </small>
      {row.applicability === 'TO_CONFIRM' && row.initialSeverity && (
        <FromTo
          from={<LevelChip severity={row.initialSeverity} likelihood={row.initialLikelihood} />}
          to={<LevelChip severity={row.finalSeverity} likelihood={row.finalLikelihood} />}
        />
      )}
      {row.aiNotInLibrary && <Emphasis tone="warning">{t('raSection.notInLibrary')}</Emphasis>}
      {ratingBasis === 'REVIEWER' && ratingNote && (
        <q>
          <TranslatedText text={ratingNote} />
        </q>
      )}
      {row.aiSuggested && (hasNumbers || aiRationale) && (
        <div className={styles.suggestion}>
          <strong>{t('raSection.aiSuggestionTitle')}:</strong>
          {hasNumbers && (
            <span>
              {t('xlsx.aiSuggestion', {
                is: row.suggestedInitialSeverity,
                il: row.suggestedInitialLikelihood ?? '-',
                fs: row.suggestedFinalSeverity ?? '-',
                fl: row.suggestedFinalLikelihood ?? '-',
              })}
            </span>
          )}
          <TranslatedText text={aiRationale} />
          {!isAccepted && row.suggestedControlMeasures.length > 0 && (
            <ul>
              {row.suggestedControlMeasures.map((measure) => (
                <li key={measure}>
                  <TranslatedText text={measure} />
                </li>
              ))}
            </ul>
          )}
          {turns && !isAccepted && (
            <Button
              size="sm"
              variant="ghost"
              loading={turns.busy.includes(`${id}-ai`)}
              onClick={() => turns.run(`${id}-ai`, () => methodStatementRepository.acceptAiSuggestion(id))}
            >
              {t('raSection.acceptSuggestion')}
            </Button>
          )}
        </div>
      )}
    </div>
  )
}
