import type { ParseKeys, TFunction } from 'i18next'
import type { CalculationOutputKind } from '../calculatorKeys'

export type FormText = ParseKeys<['tasks', 'common']>

export type TranslateForm = TFunction<readonly ['tasks', 'common']>

/** What only a form says, and no task: its titles, and the help under a field. */
export type HelpText = ParseKeys<'taskForms'>

type Named<Text> = Text extends `${infer Name}.helper` ? Name : never

/** Label and help of a field whose texts stand under its own name. */
export const textsOf = <Name extends Named<HelpText>>(name: Name) =>
  [`${name}.label`, `${name}.helper`] as [FormText, HelpText]

/** What was typed into one row, by column. */
export type Row = Record<string, string>

/** What a control holds: text as typed, a box, or rows of text. */
export type Entry = string | boolean | Row[]

/** One line of a form: how it is shown, and what is read from it. */
export interface Field<Value = unknown> {
  control: 'number' | 'box' | 'switch' | 'choice' | 'rows'
  label: FormText
  helper?: HelpText
  start: Entry
  read: (entry: Entry) => Value
  /** What the control is called on the page, where its record knows it by a longer name. */
  name?: string
  placeholder?: string
  /** What is said in place of the help once a number is higher than this. */
  above?: readonly [most: number, says: HelpText]
  /** What the task's context calls it, where that is not the form's own name. */
  storedAs?: string
  /** What a box means for the work: no tick where a duty stands, or a tick where a danger does, keeps it waiting. */
  names?: 'duty' | 'danger'
  /** What a danger asks for. */
  asksFor?: FormText
  /** The check that makes up for a duty's missing tick, whatever it asks to provide, unless it fails or needs a decision. */
  orMet?: CalculationOutputKind
  /** Of a choice: its codes with what they are called, in the order shown. */
  options?: readonly (readonly [code: string, label: FormText])[]
  /** Of rows: what is measured and for how many `hours`, with their labels. */
  columns?: Record<string, FormText>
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

interface NumberLook extends Pick<Field, 'name' | 'placeholder' | 'above'> {
  start?: string
}

export const number = (
  label: FormText,
  helper?: HelpText,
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
export const count = (label: FormText, helper?: HelpText, look?: NumberLook): Field<number | undefined> => ({
  ...number(label, helper, look),
  read: (entry) => {
    const value = numberIn(entry as string)
    return value === undefined ? undefined : Math.trunc(value)
  },
})

export const box = (label: FormText, helper?: HelpText): Field<boolean> => ({
  control: 'box',
  label,
  helper,
  start: false,
  read: (entry) => entry as boolean,
})

/** Something that has to be done before the work begins. */
export const duty = (label: FormText, helper?: HelpText, orMet?: CalculationOutputKind): Field<boolean> => ({
  ...box(label, helper),
  names: 'duty',
  orMet,
})

/** Something that asks for more than this form can check. */
export const danger = (label: FormText, helper: HelpText, asksFor: FormText): Field<boolean> => ({
  ...box(label, helper),
  names: 'danger',
  asksFor,
})

export const tickedBox = (label: FormText, helper: HelpText): Field<boolean> => ({
  ...box(label, helper),
  start: true,
})

export const onOff = (label: FormText, helper?: HelpText): Field<boolean> => ({
  ...box(label, helper),
  control: 'switch',
})

export const choice = <Code extends string>(
  label: FormText,
  options: Record<Code, FormText>,
  start: NoInfer<Code>,
  look: Pick<Field, 'lockedWhile'> = {},
): Field<Code> => ({
  control: 'choice',
  label,
  options: Object.entries<FormText>(options),
  start,
  read: (entry) => entry as Code,
  ...look,
})

/** A question that must be answered; the likelier answer stands first. */
export const yesOrNo = (label: FormText, start: boolean): Field<boolean> => {
  const answers = [
    ['true', 'common:yes'],
    ['false', 'common:no'],
  ] as const
  return {
    control: 'choice',
    label,
    options: start ? answers : answers.toReversed(),
    start: String(start),
    read: (entry) => entry === 'true',
  }
}

export const shownWhile = <Value>(
  name: string,
  is: boolean,
  field: Field<Value>,
): Field<Value | undefined> => ({ ...field, shownWhile: { box: name, is } })
