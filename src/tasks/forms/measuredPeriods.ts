import { numberIn, type Field, type FormText, type HelpText, type Row } from './fields'

/** Measured values with the hours that each lasted. Only whole rows count. */
export const measuredPeriods = <Column extends string>(
  label: FormText,
  helper: HelpText,
  columns: Record<Column, FormText>,
  storedAs: string,
  /** What the control of the measured value is called. */
  name = Object.keys(columns)[0],
): Field<Record<Column, number>[]> => ({
  control: 'rows',
  label,
  helper,
  columns,
  storedAs,
  name,
  start: [emptyRow(columns)],
  read: (rows) =>
    (rows as Row[])
      .filter((row) => missingCells(columns, row).length === 0)
      .map((row) => mapValues(row, Number.parseFloat) as Record<Column, number>),
})

type Columns = Record<string, FormText>

const mapValues = <From, To>(values: Record<string, From>, to: (value: From) => To) =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [name, to(value)]))

export const emptyRow = (columns: Columns): Row => mapValues(columns, () => '')

/** The labels of what a row lacks: a level of zero is a measurement, zero hours are none. */
export const missingCells = (columns: Columns, row: Row) =>
  Object.keys(columns)
    .filter((name) => {
      const value = numberIn(row[name]!) ?? -1
      return name === 'hours' ? value <= 0 : value < 0
    })
    .map((name) => columns[name]!)
