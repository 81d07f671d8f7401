/*
 * Shows one work step as a folding card: its activities and factors as badges, then a numbered
 * line for each hazard. The folded card still tells how far the step is through StepSummary. What
 * the hazard lines need for their review passes through untouched as the rest of the props.
 */
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Emphasis } from '@/ui/Emphasis'
import { Questions } from '@/ui/Question'
import { StatusBadge } from '@/ui/StatusBadge'
import type { RiskAssessmentRow } from '../riskAssessmentRecords'
import { HazardLine, type HazardReview } from './HazardLine'
import { type HazardStep, isPlaceholder, isRated } from './hazardSteps'
import { LevelChip } from './LevelChip'
import { riskLevel } from './riskLevels'
import { activityName } from './useSourceNames'

interface StepCardProps extends HazardReview {
  step: HazardStep
  startsOpen: boolean
}

/**
 * A Set keeps the order of first appearance, so NOISE, null, DUST, NOISE becomes NOISE, DUST.
 */
const distinct = <Key,>(keys: readonly (Key | null)[]) =>
  [...new Set(keys)].filter((key): key is Key => key !== null)

/**
 * A missing number counts as 0, which sorts unrated rows behind rated ones.
 */
const scoreOf = ({ finalSeverity, finalLikelihood }: RiskAssessmentRow) =>
  (finalSeverity ?? 0) * (finalLikelihood ?? 0)

/** How much of a step is still to be decided, and then how bad the worst of it stays. What stays high is always said. */
function StepSummary({ rows }: { rows: readonly RiskAssessmentRow[] }) {
  const decided = rows.filter(({ applicability }) => applicability !== 'TO_CONFIRM').length
  // Severity 5 with likelihood 2 makes 10 and comes before 3 with 3, which makes 9. Equal scores
  // keep the order of the rows, and without a rated row there is no worst.
  const worst = rows.filter(isRated).toSorted((one, other) => scoreOf(other) - scoreOf(one))[0]
  const isHigh = worst && riskLevel(worst.finalSeverity, worst.finalLikelihood) === 'HIGH'
  // With two of five decided it reads 2/5, and the chip joins it only if the worst is HIGH. Once
  // five of five are decided the fraction goes and the chip shows at whatever level.
  return (
    <>
      {decided < rows.length && `${decided}/${rows.length}`}
      {worst && (isHigh || decided === rows.length) && (
        <LevelChip severity={worst.finalSeverity} likelihood={worst.finalLikelihood} />
      )}
    </>
  )
}

/** What can harm people in one work step. */
export function StepCard({ step, startsOpen, ...review }: StepCardProps) {
  const { t } = useTranslation('methodStatements')
  const { number, description, rows } = step
  const title = (
    <>
      {t('stepLabel')} {number}: <TranslatedText text={description} />
    </>
  )
  // Has to come before the folding card, since placeholders name no hazard to list. One real
  // hazard among them is enough for the full card, and the placeholders then get lines as well.
  if (rows.every(isPlaceholder))
    return (
      <Card title={title}>
        <Emphasis tone="warning">{t('fieldVerificationText')}</Emphasis>
      </Card>
    )
  return (
    <Card title={title} folds={startsOpen ? 'open' : 'closed'} summary={<StepSummary rows={rows} />}>
      <ButtonRow>
        {distinct(rows.map(({ activityKey }) => activityKey)).map((key) => (
          <StatusBadge key={key} status="info">
            {activityName(key)}
          </StatusBadge>
        ))}
        {distinct(rows.map(({ factorKey }) => factorKey)).map((key) => (
          <StatusBadge key={key} status="warning">
            {review.names.factorName(key)}
          </StatusBadge>
        ))}
      </ButtonRow>
      <Questions>
        {rows.map((row, place) => (
          <HazardLine key={row.id} row={row} number={place + 1} {...review} />
        ))}
      </Questions>
    </Card>
  )
}
