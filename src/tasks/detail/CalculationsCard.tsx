import { useTranslation } from 'react-i18next'
import type { CalculationRecord } from '../taskRepository'
import { CalculationResultCard } from './CalculationResultCard'
import styles from './detail.module.css'
import { TaskCard, type ListCardProps } from './TaskCard'

export function CalculationsCard({
  calculations,
  ...card
}: ListCardProps & { calculations: CalculationRecord[] }) {
  const { t } = useTranslation('tasks')
  return (
    <TaskCard {...card} list="calculations" title={t('calculationsTitle')}>
      {calculations.length === 0 && <p className={styles.none}>{t('noCalculations')}</p>}
      {calculations.map((calculation) => (
        <CalculationResultCard key={calculation.id} calculation={calculation} />
      ))}
    </TaskCard>
  )
}
