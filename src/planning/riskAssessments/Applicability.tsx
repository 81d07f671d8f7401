/*
 * Asks whether a hazard applies and sends the answer through the page's queue of turns. While an
 * answer is under way, it is read back from the keys of that queue and shown instead of the stored
 * one. Those who may not edit see a badge.
 */
import { useTranslation } from 'react-i18next'
import { Choice } from '@/ui/Choice'
import { StatusBadge } from '@/ui/StatusBadge'
import { methodStatementRepository } from '../methodStatementRepository'
import type { RiskAssessmentRow } from '../riskAssessmentRecords'
import type { Turns } from './useTurns'

/**
 * TO_CONFIRM is missing because it is the state before an answer; a row in that state shows none
 * of the options as chosen.
 */
const ANSWERS = ['APPLICABLE', 'NOT_APPLICABLE', 'REQUIRES_FIELD_VERIFICATION'] as const

interface ApplicabilityProps {
  /** Which of many hazards is meant, for those who only hear the question. */
  hazard: string
  row: RiskAssessmentRow
  isEditable: boolean
  turns: Turns
}

/** Whether a hazard is there. What was pressed shows at once. */
export function Applicability({ hazard, row, isEditable, turns }: ApplicabilityProps) {
  const { t } = useTranslation('methodStatements')
  const { id, applicability } = row
  if (!isEditable)
    return (
      <StatusBadge status={applicability === 'APPLICABLE' ? 'APPROVED' : 'UNDER_REVIEW'}>
        {t(`applicability.${applicability}`)}
      </StatusBadge>
    )
  const keyOf = (answer: string) => `${id}-${answer}`
  // Keys of other rows and other operations are passed over. If both `r1-APPLICABLE` and
  // `r1-NOT_APPLICABLE` are busy, the later one in the list is shown.
  const pressed = turns.busy.findLast((key) => ANSWERS.some((answer) => key === keyOf(answer)))
  const shown = pressed ? ANSWERS.find((answer) => keyOf(answer) === pressed) : applicability
  return (
    <Choice
      label={`${hazard}: ${t('table.applies')}`}
      value={shown ?? null}
      options={ANSWERS.map((value) => ({
        value,
        label: t(`applicabilityShort.${value}`),
        tone: value === 'NOT_APPLICABLE' ? 'neutral' : undefined,
      }))}
      onChange={(answer) =>
        turns.run(keyOf(answer), () => methodStatementRepository.setRowApplicability(id, answer))
      }
    />
  )
}
