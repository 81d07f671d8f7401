/*
 * Lists a task's calculations in a shared card frame, one result card per record, inside an
 * element that links can target as a whole.
 */
import { useTranslation } from 'react-i18next'
import { PLACE_OF_RESULTS } from '../assessment/assessTask'
import type { CalculationRecord } from '../taskRepository'
import { CalculationResultCard } from './CalculationResultCard'
import { TaskCard, type ListCardProps } from './TaskCard'

export function CalculationsCard({
  calculations,
  ...card
}: ListCardProps & { calculations: CalculationRecord[] }) {
  const { t } = useTranslation('tasks')
  // The text for an empty list is passed only when there are no records; otherwise none is false.
  // The props in card come first, so list and title cannot be overridden by them.
  return (
    <div id={PLACE_OF_RESULTS}>
      <TaskCard
        {...card}
        list="calculations"
        title={t('calculationsTitle')}
        none={calculations.length === 0 && t('noCalculations')}
      >
        {calculations.map((calculation) => (
          <CalculationResultCard key={calculation.id} calculation={calculation} />
        ))}
      </TaskCard>
    </div>
  )
}
