import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { methodStatementRepository } from '../methodStatementRepository'
import type { RiskAssessmentRow } from '../riskAssessmentRecords'
import { hazardName } from './hazardSteps'
import styles from './rating.module.css'
import type { SourceNames } from './useSourceNames'
import type { useTurns } from './useTurns'

interface HazardTextProps {
  row: RiskAssessmentRow
  names: SourceNames
  busy: readonly string[]
  /** None where nothing can be accepted. */
  onAccept?: ReturnType<typeof useTurns>['run']
}

/** A hazard, where it comes from, and what a model proposes for it. */
export function HazardText({ row, names, busy, onAccept }: HazardTextProps) {
  const { t, i18n } = useTranslation(['methodStatements', 'common'])
  const { id, aiRationale, ratingBasis, ratingNote } = row
  const hasSuggestion = row.aiSuggested && (row.suggestedInitialSeverity !== null || aiRationale)
  return (
    <div className={styles.hazard}>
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
      {row.aiNotInLibrary && <Emphasis tone="warning">{t('raSection.notInLibrary')}</Emphasis>}
      {ratingBasis === 'REVIEWER' && ratingNote && (
        <q>
          <TranslatedText text={ratingNote} />
        </q>
      )}
      {hasSuggestion && (
        <div className={styles.suggestion}>
          <strong>{t('raSection.aiSuggestionTitle')}:</strong>
          {row.suggestedInitialSeverity !== null && (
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
          {onAccept && (
            <Button
              size="sm"
              variant="ghost"
              loading={busy.includes(`${id}-ai`)}
              onClick={() => onAccept(`${id}-ai`, () => methodStatementRepository.acceptAiSuggestion(id))}
            >
              {t('raSection.acceptSuggestion')}
            </Button>
          )}
        </div>
      )}
    </div>
  )
}
