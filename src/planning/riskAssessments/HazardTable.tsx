/*
 * Draws the hazards as a table grouped by work step, and turns one row into an editor when its
 * pencil is pressed. Which row is open and what was typed in it live in `line`, which the parent
 * owns. A save runs under the busy key `line`, then waits for `onChanged` to bring new data, and
 * only then closes the line or opens the next one. Rows that do not apply are left out before the
 * steps are formed.
 */
import { Pencil } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { isArabic } from '@/core/translations'
import type { useAction } from '@/core/useAction'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { IconButton } from '@/ui/IconButton'
import type { RiskAssessmentRow } from '../riskAssessmentRecords'
import { controlTypeLabel } from './describeRiskRow'
import { describeRow } from './describeRow'
import styles from './document.module.css'
import { hazardName, inSteps, isPlaceholder } from './hazardSteps'
import { LevelChip } from './LevelChip'
import { LineEditor } from './LineEditor'
import type { OpenLine } from './useOpenLine'
import type { SourceNames } from './useSourceNames'

interface HazardTableProps {
  rows: readonly RiskAssessmentRow[]
  names: SourceNames
  isEditable: boolean
  /**
   * Its `rowId` names the one row that is open, so there can't be two editors at once.
   */
  line: OpenLine
  action: ReturnType<typeof useAction>
  /**
   * Awaited before the table moves on, so it should resolve only when the new rows are there.
   */
  onChanged: () => Promise<unknown>
}

/**
 * The names are also the ends of the translation keys, `doc.col.step` and so on. Their order must
 * match the order of the cells below, with the step heading as the first column.
 */
const COLUMNS = ['step', 'hazard', 'exposed', 'impact', 'initial', 'controls', 'residual'] as const

/** Each work step with all that can harm people in it. On a phone its columns stand below each other. */
export function HazardTable({ rows, names, isEditable, line, action, onChanged }: HazardTableProps) {
  const { t, i18n } = useTranslation(['methodStatements', 'common'])
  const lang = isArabic(i18n.language) ? 'ar' : 'en'
  // Filtered before grouping, so that `step.rows.length` counts just the rows that are drawn; the
  // row span of the step heading depends on it.
  const steps = inSteps(rows.filter(({ applicability }) => applicability !== 'NOT_APPLICABLE'))

  // `next` has to come after `onChanged`, since the parent's refresh closes the line. Opening
  // another row before that would see it closed again at once.
  const saveLine = (next: () => unknown) =>
    action.run('line', line.save, {
      failed: t('saveError'),
      done: async () => {
        await onChanged()
        next()
      },
    })
  // A line that is open is saved before another takes its place.
  const handleOpen = (row: RiskAssessmentRow) =>
    line.rowId ? saveLine(() => line.open(row)) : line.open(row)

  // Gives the cells of a row without its step heading, which belongs to the whole group. The order
  // of the cases matters: a placeholder is settled first and so gets neither a pencil nor an
  // editor, then comes the open row, then the plain one.
  function cellsOf(row: RiskAssessmentRow) {
    if (isPlaceholder(row))
      return (
        <td colSpan={COLUMNS.length}>
          <Emphasis tone="warning">{t('fieldVerificationText')}</Emphasis>
        </td>
      )
    const { applicability } = row
    // Used by both the open and the plain row, so the hazard stays named while its words are
    // edited. The id lets the pencil button point to this name, as all pencils carry the same
    // label.
    const hazard = (
      <>
        <strong id={`hazard-${row.id}`}>
          <TranslatedText text={hazardName(row, lang)} />
        </strong>
        <small>
          <DotLine>
            {names.sourceName(row)}
            {(applicability === 'TO_CONFIRM' || applicability === 'REQUIRES_FIELD_VERIFICATION') && (
              <Emphasis tone="warning">{t(`applicability.${applicability}`)}</Emphasis>
            )}
          </DotLine>
        </small>
      </>
    )
    // The editor fills the row beside the step heading: seven columns and the one for the pencil
    // make eight, the heading takes one, and seven are left to span.
    if (line.rowId === row.id)
      return (
        <td colSpan={COLUMNS.length}>
          {hazard}
          <LineEditor line={line} isSaving={action.busy === 'line'} onSave={() => saveLine(line.close)} />
        </td>
      )
    // Splits the row into texts in the chosen language; the levels are still taken from the
    // numbers of the row.
    const { personsExposed, impact, controlsGrouped, controlType } = describeRow(row, lang)
    // A row without controls gets a warning in their place, and if it has a residual severity, a
    // note beside that level too, because the residual risk presumes controls. Each `data-heading`
    // repeats the column title on the cell, for the layout in which the columns stand below each
    // other.
    return (
      <>
        <td>{hazard}</td>
        <td data-heading={t('doc.col.exposed')}>
          <TranslatedText text={personsExposed} />
        </td>
        <td data-heading={t('doc.col.impact')}>
          <TranslatedText text={impact} />
        </td>
        <td data-heading={t('doc.col.initial')}>
          <LevelChip isExplained severity={row.initialSeverity} likelihood={row.initialLikelihood} />
        </td>
        <td data-heading={t('doc.col.controls')}>
          {controlsGrouped.length > 0 ? (
            <ul>
              {controlsGrouped.map((group) => (
                <li key={group}>
                  <TranslatedText text={group} />
                </li>
              ))}
            </ul>
          ) : (
            <Emphasis tone="warning">{t('doc.noControls')}</Emphasis>
          )}
          {controlType && <small>{t('doc.topControl', { type: controlTypeLabel(controlType, lang) })}</small>}
        </td>
        <td data-heading={t('doc.col.residual')}>
          <LevelChip isExplained severity={row.finalSeverity} likelihood={row.finalLikelihood} />
          {controlsGrouped.length === 0 && row.finalSeverity && <small>{t('doc.onlyWithControls')}</small>}
        </td>
        {isEditable && (
          <td>
            <IconButton
              small
              label={t('doc.editRow')}
              aria-describedby={`hazard-${row.id}`}
              onClick={() => handleOpen(row)}
            >
              <Pencil size={16} aria-hidden />
            </IconButton>
          </td>
        )}
      </>
    )
  }

  // Each step is a `tbody` of its own, and only its first row carries the heading. With three
  // hazards in a step, the first row has the heading with a row span of 3, and the other two start
  // directly with their hazard cell.
  return (
    <div className={styles.frame}>
      <table className={styles.table}>
        <thead>
          <tr>
            {COLUMNS.map((column) => (
              <th key={column} scope="col">
                {t(`doc.col.${column}`)}
              </th>
            ))}
            {isEditable && <th aria-label={t('common:actions.label')} />}
          </tr>
        </thead>
        {steps.map((step) => (
          <tbody key={step.key}>
            {step.rows.map((row, place) => (
              <tr key={row.id}>
                {place === 0 && (
                  <th scope="rowgroup" rowSpan={step.rows.length}>
                    {step.number}. <TranslatedText text={step.description} />
                  </th>
                )}
                {cellsOf(row)}
              </tr>
            ))}
          </tbody>
        ))}
      </table>
    </div>
  )
}
