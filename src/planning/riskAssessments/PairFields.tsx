/*
 * Lets the reader choose severity and likelihood from two lists and shows the level that the pair
 * amounts to. It keeps no state: a choice goes out through the callbacks, and the lists and the
 * chip change when the new numbers come back as props.
 */
import { useTranslation } from 'react-i18next'
import { inputClasses } from '@/ui/inputClasses'
import { LevelChip } from './LevelChip'
import styles from './rating.module.css'

const SCALE = [1, 2, 3, 4, 5]

interface NumberChoiceProps {
  label: string
  value: number
  onChange: (value: number) => void
}

/**
 * An option without a value attribute reports its text, so choosing 4 arrives as the string "4"
 * and has to become a number before it is passed on.
 */
const NumberChoice = ({ label, value, onChange }: NumberChoiceProps) => (
  <select
    aria-label={label}
    className={`${inputClasses.input} ${styles.number}`}
    value={value}
    onChange={(event) => onChange(Number(event.target.value))}
  >
    {SCALE.map((number) => (
      <option key={number}>{number}</option>
    ))}
  </select>
)

interface PairFieldsProps {
  title: string
  /**
   * Not nullable, so the caller has to settle on a number for a hazard that is not rated yet.
   */
  severity: number
  likelihood: number
  onSeverity: (value: number) => void
  onLikelihood: (value: number) => void
}

/** How bad it would be, how likely it is, and what both together mean. */
export function PairFields({ title, severity, likelihood, onSeverity, onLikelihood }: PairFieldsProps) {
  const { t } = useTranslation('methodStatements')
  return (
    <div className={styles.pair} role="group" aria-label={title}>
      <small>{title}</small>
      <div>
        <NumberChoice label={t('severityLabel')} value={severity} onChange={onSeverity} />×
        <NumberChoice label={t('likelihoodLabel')} value={likelihood} onChange={onLikelihood} />
      </div>
      <LevelChip severity={severity} likelihood={likelihood} />
    </div>
  )
}
