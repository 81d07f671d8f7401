/*
 * Lets somebody correct which row holds the headings and which column belongs to each library
 * role. The head comes in as a prop and each edit goes out as a whole new head; only the emptied
 * state of the number field is kept here.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { cellText, type SheetRow } from '@/documents/readWorkbook'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { type DetectedColumns, LIBRARY_ROLES } from './libraryColumns'
import styles from './pastAssessments.module.css'

interface HeadFieldsProps {
  rows: readonly SheetRow[]
  head: DetectedColumns
  onChange: (head: DetectedColumns) => void
}

/** Where the head stands, and which column tells what. */
export function HeadFields({ rows, head, onChange }: HeadFieldsProps) {
  const { t } = useTranslation('methodStatements')
  const [isEmptied, setIsEmptied] = useState(false)
  const { headerRow, columns } = head
  // Values are zero-based column indexes, labels count from one. A header row beyond the sheet
  // leaves only the dash, whose empty value unsets a role.
  const options = [
    { value: '', label: '—' },
    ...Array.from(rows[headerRow] ?? [], (cell, column) => ({
      value: String(column),
      label: `${column + 1}. ${cellText(cell).slice(0, 40)}`,
    })),
  ]
  return (
    <div className={styles.head}>
      <TextField
        name="header-row"
        type="number"
        label={t('pastLib.headerRow')}
        value={isEmptied ? '' : headerRow + 1}
        onChange={({ target: { value } }) => {
          // An emptied field still reports row 0, so without this flag a 1 would reappear while
          // somebody is typing. Otherwise a typed 5 is kept as 4.
          setIsEmptied(value === '')
          onChange({ headerRow: Math.max(0, Math.trunc(Number(value)) - 1), columns })
        }}
      />
      {LIBRARY_ROLES.map((role) => (
        <SelectField
          key={role}
          name={`column-${role}`}
          label={t(`pastLib.field.${role}`)}
          value={String(columns[role] ?? '')}
          options={options}
          onChange={({ target: { value } }) =>
            onChange({ headerRow, columns: { ...columns, [role]: value ? Number(value) : undefined } })
          }
        />
      ))}
    </div>
  )
}
