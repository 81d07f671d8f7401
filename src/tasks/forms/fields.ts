import type { ParseKeys } from 'i18next'

export type FormText = ParseKeys<['tasks', 'common']>

/** What was typed into one measured period, by column. */
export type Row = Record<string, string>

/** What a control holds: text as typed, a box, or rows of text. */
export type Entry = string | boolean | Row[]

/** One line of a form: how it is shown, and what is read from it. */
export interface Field<Value = unknown> {
  control: 'number' | 'box' | 'switch' | 'choice' | 'rows'
  label: FormText
  helper?: FormText
  start: Entry
  read: (entry: Entry) => Value
  placeholder?: string
  /** Of a choice: its codes with what they are called, in the order shown. */
  options?: readonly (readonly [code: string, label: FormText])[]
  /** Of rows: what is measured, then for how many hours. */
  columns?: readonly (readonly [name: string, label: FormText])[]
  /** The box that decides whether this is shown. What is hidden counts as not given. */
  shownWhile?: { box: string; is: boolean }
  /** The box whose tick makes this one pointless. */
  lockedWhile?: string
}

/** The leading number of a text, as "2.5 m" holds 2.5. */
export function numberIn(text: string) {
  const value = Number.parseFloat(text)
  return Number.isFinite(value) ? value : undefined
}

interface NumberLook {
  start?: string
  placeholder?: string
  lockedWhile?: string
}

export const number = (
  label: FormText,
  helper?: FormText,
  { start = '', ...look }: NumberLook = {},
): Field<number | undefined> => ({
  control: 'number',
  label,
  helper,
  start,
  read: (entry) => numberIn(entry as string),
  ...look,
})

/** What is counted: half a sling leg is none. */
export const count = (label: FormText, helper?: FormText, look?: NumberLook): Field<number | undefined> => ({
  ...number(label, helper, look),
  read: (entry) => {
    const value = numberIn(entry as string)
    return value === undefined ? undefined : Math.trunc(value)
  },
})

export const box = (label: FormText, helper?: FormText, start = false): Field<boolean> => ({
  control: 'box',
  label,
  helper,
  start,
  read: (entry) => entry as boolean,
})

export const onOff = (label: FormText, helper?: FormText): Field<boolean> => ({
  ...box(label, helper),
  control: 'switch',
})

export const choice = <Code extends string>(
  label: FormText,
  options: Record<Code, FormText>,
  start: NoInfer<Code>,
  look: Pick<Field, 'helper' | 'lockedWhile'> = {},
): Field<Code> => ({
  control: 'choice',
  label,
  options: Object.entries<FormText>(options),
  start,
  read: (entry) => entry as Code,
  ...look,
})

/** A question that must be answered; the likelier answer stands first. */
export const yesOrNo = (label: FormText, start: boolean, helper?: FormText): Field<boolean> => {
  const answers = [
    ['true', 'common:yes'],
    ['false', 'common:no'],
  ] as const
  return {
    control: 'choice',
    label,
    helper,
    options: start ? answers : answers.toReversed(),
    start: String(start),
    read: (entry) => entry === 'true',
  }
}

/** Measured values with the hours that each lasted. Only whole rows count. */
export const measuredPeriods = <Measured extends string>(
  label: FormText,
  helper: FormText,
  measured: readonly [Measured, FormText],
  hours: FormText,
): Field<(Record<Measured, number> & { hours: number })[]> => {
  const columns = [measured, ['hours', hours]] as const
  return {
    control: 'rows',
    label,
    helper,
    columns,
    start: [emptyRow(columns)],
    read: (rows) =>
      (rows as Row[])
        .filter((row) => missingCells(columns, row).length === 0)
        .map((row) => Object.fromEntries(columns.map(([name]) => [name, numberIn(row[name]!)])) as never),
  }
}

type Columns = NonNullable<Field['columns']>

export const emptyRow = (columns: Columns): Row => Object.fromEntries(columns.map(([name]) => [name, '']))

/** The labels of what a row lacks: a level of zero is a measurement, zero hours are none. */
export const missingCells = (columns: Columns, row: Row) =>
  columns
    .filter(([name]) => {
      const value = numberIn(row[name]!) ?? -1
      return name === 'hours' ? value <= 0 : value < 0
    })
    .map(([, label]) => label)

export const shownWhile = <Value>(
  name: string,
  is: boolean,
  field: Field<Value>,
): Field<Value | undefined> => ({ ...field, shownWhile: { box: name, is } })
