/*
 * Sums up an assessment's rows in two ways: as points in the risk matrix and as one count badge
 * per applicability. The switch kept in view decides which pair of numbers a row lends to the
 * matrix, the one before the controls or the one left after them, and it starts on the latter.
 * Nothing is written back from here; what can be done with the rows comes in as children.
 */
import { type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Choice } from '@/ui/Choice'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import { RISK_ROW_APPLICABILITY, type RiskAssessmentRow } from '../riskAssessmentRecords'
import { isRated } from './hazardSteps'
import styles from './rating.module.css'
import { RiskMatrix } from './RiskMatrix'

const TONES = {
  TO_CONFIRM: 'UNDER_REVIEW',
  APPLICABLE: 'APPROVED',
  NOT_APPLICABLE: 'neutral',
  REQUIRES_FIELD_VERIFICATION: 'OVERDUE',
}

interface MatrixCardProps {
  rows: readonly RiskAssessmentRow[]
  /** What can be done with all of them. */
  children: ReactNode
}

/** The whole assessment at a glance, as it is stored. */
export function MatrixCard({ rows, children }: MatrixCardProps) {
  const { t } = useTranslation('methodStatements')
  const [view, setView] = useState<'initial' | 'residual'>('residual')
  // Counts over the full list, unlike the matrix: of ten rows with three NOT_APPLICABLE and none
  // to verify on site, that badge says 3 and the matrix gets seven points.
  const countOf = (value: string) => rows.filter(({ applicability }) => applicability === value).length
  // A row that is not rated yet stays in as a point with nulls, which matches no cell.
  const points = rows
    .filter(isRated)
    .map((row) =>
      view === 'initial'
        ? { severity: row.initialSeverity, likelihood: row.initialLikelihood }
        : { severity: row.finalSeverity, likelihood: row.finalLikelihood },
    )
  return (
    <Card title={t('matrix.title')}>
      <div className={styles.overview}>
        <RiskMatrix points={points} />
        <div className={styles.figures}>
          <Choice
            size="sm"
            label={t('matrix.title')}
            value={view}
            options={[
              { value: 'initial', label: t('matrix.initial'), tone: 'neutral' },
              { value: 'residual', label: t('matrix.residual'), tone: 'neutral' },
            ]}
            onChange={setView}
          />
          <ButtonRow>
            {RISK_ROW_APPLICABILITY.map((value) => (
              <StatusBadge key={value} status={TONES[value]}>
                {t(`applicability.${value}`)}: {countOf(value)}
              </StatusBadge>
            ))}
          </ButtonRow>
          <Note>{t('matrix.defaultsNote')}</Note>
          {children}
        </div>
      </div>
    </Card>
  )
}
