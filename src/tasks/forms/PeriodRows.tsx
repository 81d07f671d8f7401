/*
 * Edits a list of measurements held by the parent, with one group of number fields for each row.
 * Nothing is stored here: typing, adding and removing each build a new array and pass it to
 * onChange.
 */
import { useTranslation } from 'react-i18next'
import { AddButton } from '@/ui/AddButton'
import { Button } from '@/ui/Button'
import type { Field, Row } from './fields'
import { emptyRow } from './measuredPeriods'
import { NumberField } from './NumberField'
import styles from './PeriodRows.module.css'

interface PeriodRowsProps {
  /** Of the control for what is measured; the other is called `hours`. */
  name: string
  label: string
  helperText?: string
  /**
   * The keys are those of a Row. If name is concentration, the second row's controls are called
   * concentration-1 and hours-1.
   */
  columns: NonNullable<Field['columns']>
  /**
   * Rows are keyed by position, which works because their values come from here: after a removal
   * the later ones move up. The remove button needs at least two rows, so it cannot empty the
   * list.
   */
  rows: Row[]
  /**
   * Gets the complete new list. with and toSpliced copy the array, so the parent's rows are not
   * changed in place.
   */
  onChange: (rows: Row[]) => void
}

/** Measurements of one day, a row each. */
export function PeriodRows({ name: measured, label, helperText, columns, rows, onChange }: PeriodRowsProps) {
  const { t } = useTranslation(['tasks', 'common'])
  return (
    <fieldset className={styles.periods}>
      <legend className={styles.label}>{label}</legend>
      <p className={styles.helper}>{helperText}</p>
      {rows.map((row, place) => (
        <div key={place} role="group" aria-label={String(place + 1)} className={styles.row}>
          {Object.entries(columns).map(([name, text]) => (
            <NumberField
              key={name}
              name={`${name === 'hours' ? name : measured}-${place}`}
              label={t(text)}
              entry={row[name]!}
              onChange={(entry) => onChange(rows.with(place, { ...row, [name]: entry }))}
            />
          ))}
          {rows.length > 1 && (
            <Button variant="ghost" onClick={() => onChange(rows.toSpliced(place, 1))}>
              {t('noRemovePeriod')}
            </Button>
          )}
        </div>
      ))}
      <AddButton size="md" onClick={() => onChange([...rows, emptyRow(columns)])}>
        {t('noAddPeriod')}
      </AddButton>
    </fieldset>
  )
}
