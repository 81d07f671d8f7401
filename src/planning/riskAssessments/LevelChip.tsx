import { useTranslation } from 'react-i18next'
import styles from './levels.module.css'
import { riskLevel, riskLevelPalette } from './riskLevels'

interface LevelChipProps {
  severity: number | null
  likelihood: number | null
  /** Shows how the score comes about, for whoever reads without the two numbers beside it. */
  isExplained?: boolean
}

/** How bad a hazard is, in a colour and in words. */
export function LevelChip({ severity, likelihood, isExplained }: LevelChipProps) {
  const { t } = useTranslation('methodStatements')
  const level = riskLevel(severity, likelihood)
  if (!level) return isExplained ? '—' : null
  const { background, text } = riskLevelPalette[level]
  const score = severity! * likelihood!
  return (
    <span className={styles.chip} style={{ background, color: text }}>
      <bdi dir="ltr">{isExplained ? `${severity}×${likelihood} = ${score}` : score}</bdi>
      {isExplained ? <br /> : ' · '}
      {t(`riskLevel.${level}`)}
    </span>
  )
}
