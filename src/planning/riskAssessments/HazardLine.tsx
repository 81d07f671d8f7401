/*
 * Puts one hazard on the rating page as a question: its text, the answer whether it applies, and
 * below that the rating with its measures. The numbers shown come from `ratings`, which holds
 * edits that are not saved yet, while the applicability comes from the row itself. Each change
 * goes to `ratings.edit` as a patch, and saving runs through `turns`, which tracks what is busy by
 * a key for each hazard.
 */
import { useTranslation } from 'react-i18next'
import type { ServiceResult } from '@/core/serviceResult'
import { useTranslatedText } from '@/core/useTranslatedText'
import { Question } from '@/ui/Question'
import type { RiskAssessmentRow } from '../riskAssessmentRecords'
import { Applicability } from './Applicability'
import { HazardControls } from './HazardControls'
import { hazardName } from './hazardSteps'
import { HazardText } from './HazardText'
import { PairFields } from './PairFields'
import { withInitialLikelihood, withInitialSeverity } from './ratings'
import styles from './rating.module.css'
import { SaveRating } from './SaveRating'
import type { Ratings } from './useRatings'
import type { SourceNames } from './useSourceNames'
import type { Turns } from './useTurns'

/** What all hazards of a page share. */
export interface HazardReview {
  isEditable: boolean
  ratings: Ratings
  /**
   * Holds several busy keys at once, so one hazard can be saving while another is still being
   * edited.
   */
  turns: Turns
  names: SourceNames
  /**
   * Takes just the row; whoever implements it looks up the edited rating for it.
   */
  onSave: (row: RiskAssessmentRow) => Promise<ServiceResult>
}

interface HazardLineProps extends HazardReview {
  row: RiskAssessmentRow
  number: number
}

/** One hazard: first whether it is there, and then how bad it is and what is done against it. */
export function HazardLine({ row, number, isEditable, ratings, turns, names, onSave }: HazardLineProps) {
  const { t, i18n } = useTranslation('methodStatements')
  const name = useTranslatedText(hazardName(row, i18n.language))
  const { id, applicability } = row
  // Read through `ratings` and not from the row, otherwise fields would jump back to the saved
  // value while somebody edits.
  const rating = ratings.ratingOf(row)
  // Where nothing can be edited, no hazard counts as unsaved.
  const isUnsaved = isEditable && ratings.isUnsaved(row)
  // A hazard still to confirm hides its rating fields, but not once it has unsaved edits: these
  // must stay visible so that they can be saved.
  const isUndecided = applicability === 'TO_CONFIRM' && !isUnsaved
  const edit = ratings.edit

  // The initial numbers pass through helpers that get the whole rating, as a change there may
  // touch more than one field; a residual number is patched alone. The disabled fieldset locks all
  // native fields within it for readers. The key `<id>-save` must be the same in `busy` and `run`,
  // or the button would not show that it is saving. `SaveRating` gets back a plain boolean for
  // success.
  return (
    <Question
      number={number}
      text={<HazardText row={row} names={names} turns={isEditable ? turns : undefined} />}
      answer={<Applicability hazard={name} row={row} isEditable={isEditable} turns={turns} />}
    >
      {applicability !== 'NOT_APPLICABLE' && !isUndecided && (
        <fieldset aria-label={name} disabled={!isEditable} className={styles.rating}>
          <PairFields
            title={t('table.initial')}
            severity={rating.initialSeverity}
            likelihood={rating.initialLikelihood}
            onSeverity={(value) => edit(row, withInitialSeverity(rating, value))}
            onLikelihood={(value) => edit(row, withInitialLikelihood(rating, value))}
          />
          <HazardControls row={row} measures={rating.measures} isOpen={isEditable} onEdit={edit} />
          <PairFields
            title={t('table.residual')}
            severity={rating.finalSeverity}
            likelihood={rating.finalLikelihood}
            onSeverity={(finalSeverity) => edit(row, { finalSeverity })}
            onLikelihood={(finalLikelihood) => edit(row, { finalLikelihood })}
          />
          {isEditable && (
            <SaveRating
              id={id}
              isUnsaved={isUnsaved}
              reason={rating.reason}
              needsReason={ratings.hasNewNumbers(row)}
              isSaving={turns.busy.includes(`${id}-save`)}
              onReason={(reason) => edit(row, { reason })}
              onSave={async () => (await turns.run(`${id}-save`, () => onSave(row))).success}
            />
          )}
        </fieldset>
      )}
    </Question>
  )
}
