import { useTranslation } from 'react-i18next'
import { inputClasses } from '@/ui/inputClasses'
import { LevelChip } from './LevelChip'
import styles from './rating.module.css'

const SCALE = [1, 2, 3, 4, 5]

interface PairFieldsProps {
  severity: number
  likelihood: number
  isOpen: boolean
  onSeverity: (value: number) => void
  onLikelihood: (value: number) => void
}

/** How bad it would be, how likely it is, and what both together mean. */
export function PairFields({ severity, likelihood, isOpen, onSeverity, onLikelihood }: PairFieldsProps) {
  const { t } = useTranslation('methodStatements')
  const field = (label: string, value: number, onChange: (value: number) => void) => (
    <select
      aria-label={label}
      className={`${inputClasses.input} ${styles.number}`}
      disabled={!isOpen}
      value={value}
      onChange={(event) => onChange(Number(event.target.value))}
    >
      {SCALE.map((number) => (
        <option key={number}>{number}</option>
      ))}
    </select>
  )
  return (
    <div className={styles.pair}>
      {field(t('severityLabel'), severity, onSeverity)}×
      {field(t('likelihoodLabel'), likelihood, onLikelihood)}
      <LevelChip severity={severity} likelihood={likelihood} />
    </div>
  )
}
