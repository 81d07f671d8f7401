import { useTranslation } from 'react-i18next'
import type { ServiceResult } from '@/core/serviceResult'
import { TranslatedText } from '@/core/TranslatedText'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Emphasis } from '@/ui/Emphasis'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table, type TableColumn } from '@/ui/Table'
import type { RiskAssessmentRow } from '../riskAssessmentRecords'
import { Applicability } from './Applicability'
import { HazardControls } from './HazardControls'
import { HazardText } from './HazardText'
import { type HazardStep, isPlaceholder, isRated } from './hazardSteps'
import { LevelChip } from './LevelChip'
import { PairFields } from './PairFields'
import { hasNewNumbers, withInitialLikelihood, withInitialSeverity } from './ratings'
import styles from './rating.module.css'
import { SaveRating } from './SaveRating'
import type { Ratings } from './useRatings'
import type { SourceNames } from './useSourceNames'
import type { useTurns } from './useTurns'

interface StepCardProps {
  step: HazardStep
  startsOpen: boolean
  isEditable: boolean
  ratings: Ratings
  turns: ReturnType<typeof useTurns>
  names: SourceNames
  onSave: (row: RiskAssessmentRow) => Promise<ServiceResult>
}

const distinct = <Key,>(keys: readonly (Key | null)[]) =>
  [...new Set(keys)].filter((key): key is Key => key !== null)

/** The hazards of one work step. Folded, it says how many are decided and how bad the worst of them stays. */
export function StepCard({ step, startsOpen, isEditable, ratings, turns, names, onSave }: StepCardProps) {
  const { t } = useTranslation('methodStatements')
  const { number, description, rows } = step
  const title = (
    <>
      {t('stepLabel')} {number}: <TranslatedText text={description} />
    </>
  )
  const sources = (
    <ButtonRow>
      {distinct(rows.map(({ activityKey }) => activityKey)).map((key) => (
        <StatusBadge key={key} status="info">
          {names.activityName(key)}
        </StatusBadge>
      ))}
      {distinct(rows.map(({ factorKey }) => factorKey)).map((key) => (
        <StatusBadge key={key} status="warning">
          {names.factorName(key)}
        </StatusBadge>
      ))}
    </ButtonRow>
  )
  if (rows.every(isPlaceholder))
    return (
      <Card title={title}>
        <Emphasis tone="warning">{t('fieldVerificationText')}</Emphasis>
      </Card>
    )

  const worst = rows
    .filter(isRated)
    .toSorted((one, other) => scoreOf(other) - scoreOf(one))
    .at(0)
  const isOpen = (row: RiskAssessmentRow) => isEditable && row.applicability !== 'NOT_APPLICABLE'

  const columns: TableColumn<RiskAssessmentRow>[] = [
    {
      key: 'hazard',
      header: t('table.hazard'),
      width: '25%',
      render: (row) => (
        <HazardText row={row} names={names} onAccept={isEditable ? turns.run : undefined} busy={turns.busy} />
      ),
    },
    {
      key: 'applies',
      header: t('table.applies'),
      width: '14%',
      onPhone: 'field',
      render: (row) => <Applicability row={row} isEditable={isEditable} turns={turns} />,
    },
    {
      key: 'initial',
      header: t('table.initial'),
      width: '15%',
      onPhone: 'field',
      render: (row) => {
        const rating = ratings.ratingOf(row)
        return (
          <PairFields
            severity={rating.initialSeverity}
            likelihood={rating.initialLikelihood}
            isOpen={isOpen(row)}
            onSeverity={(value) => ratings.edit(row, withInitialSeverity(rating, value))}
            onLikelihood={(value) => ratings.edit(row, withInitialLikelihood(rating, value))}
          />
        )
      },
    },
    {
      key: 'controls',
      header: t('table.controls'),
      width: '29%',
      onPhone: 'field',
      render: (row) => (
        <HazardControls
          row={row}
          measures={ratings.ratingOf(row).measures}
          isOpen={isOpen(row)}
          onEdit={ratings.edit}
        />
      ),
    },
    {
      key: 'residual',
      header: t('table.residual'),
      width: '17%',
      onPhone: 'field',
      render: (row) => {
        const rating = ratings.ratingOf(row)
        return (
          <div className={styles.residual}>
            <PairFields
              severity={rating.finalSeverity}
              likelihood={rating.finalLikelihood}
              isOpen={isOpen(row)}
              onSeverity={(finalSeverity) => ratings.edit(row, { finalSeverity })}
              onLikelihood={(finalLikelihood) => ratings.edit(row, { finalLikelihood })}
            />
            {isEditable && ratings.isUnsaved(row) && (
              <SaveRating
                id={row.id}
                reason={rating.reason}
                needsReason={hasNewNumbers(row, rating)}
                isSaving={turns.busy.includes(`${row.id}-save`)}
                onReason={(reason) => ratings.edit(row, { reason })}
                onSave={() => turns.run(`${row.id}-save`, () => onSave(row))}
              />
            )}
          </div>
        )
      },
    },
  ]

  return (
    <Card
      title={title}
      folds={startsOpen ? 'open' : 'closed'}
      summary={
        <>
          {rows.filter(({ applicability }) => applicability !== 'TO_CONFIRM').length}/{rows.length}
          {worst && <LevelChip severity={worst.finalSeverity} likelihood={worst.finalLikelihood} />}
        </>
      }
    >
      {sources}
      <Table columns={columns} data={rows} getRowId={({ id }) => id} />
    </Card>
  )
}

const scoreOf = ({ finalSeverity, finalLikelihood }: RiskAssessmentRow) =>
  (finalSeverity ?? 0) * (finalLikelihood ?? 0)
