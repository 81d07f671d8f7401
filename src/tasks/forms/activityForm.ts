import type { SafetyActivityKey } from '@/work/activities'
import type { CalculationOutputKind } from '../calculatorKeys'
import type { CalculatorInputs } from '../calculators/calculatorOf'
import type { Entry, Field, FormText, HelpText } from './fields'

export type Fields = Record<string, Field>

export type Answers<Asked extends Fields> = {
  [Name in keyof Asked]: Asked[Name] extends Field<infer Value> ? Value : never
}

/** Values by the name under which they are recorded; undefined is what is missing or useless. */
type Given = Record<string, unknown>

interface CheckOf<Kind extends CalculationOutputKind, Inputs> {
  /** Names the calculator too. */
  kind: Kind
  /** Nothing can be calculated before all of these are there. */
  needs?: Partial<Inputs>
  /** Each group is used when it is whole, and recorded as null otherwise. */
  alsoTakes?: Partial<Inputs>[]
  /** Whether a company may tighten what it checks: then the limits are stored with the result. */
  isGoverned?: boolean
  /** How the inputs are recorded, where not under the calculator's own names. */
  recorded?: (inputs: Inputs) => object
}

export type Check = CheckOf<CalculationOutputKind, Given>

/** One calculation of a form, held to what its calculator takes. */
export const check = <Kind extends CalculationOutputKind>(spec: CheckOf<Kind, CalculatorInputs<Kind>>) =>
  spec as unknown as Check

/** For measurements that are each judged alone. */
export const eachAlone = <Values extends object>(values: Values) =>
  Object.entries(values).map(([name, value]) => ({ [name]: value }) as Partial<Values>)

/** What one activity asks, and what becomes of the answers. */
export interface ActivityForm<Asked extends Fields = Fields> {
  activity: SafetyActivityKey
  title: HelpText
  subtitle: HelpText
  /** In the order shown. */
  fields: Asked
  /** Why the form cannot be sent like this, if so. */
  refusal?(answers: Answers<Asked>): FormText | undefined
  /** What the task keeps; undefined is left out. */
  context(answers: Answers<Asked>): Given
  /** What the answers together still ask for, by the one that would say so. */
  asksFor?(kept: Given): Record<string, FormText | false>
  /** In the order in which the task lists the results. */
  checks?(answers: Answers<Asked>): Check[]
}

/** A form held to what it asks. */
export const activityForm = <Asked extends Fields>(form: ActivityForm<Asked>) => form as ActivityForm

export type Entries = Record<string, Entry>

export const startEntries = (fields: Fields): Entries =>
  Object.fromEntries(Object.entries(fields).map(([name, { start }]) => [name, start]))

export const isShown = ({ shownWhile }: Field, entries: Entries) =>
  !shownWhile || entries[shownWhile.box] === shownWhile.is

export const readAnswers = (fields: Fields, entries: Entries): Answers<Fields> =>
  Object.fromEntries(
    Object.entries(fields).map(([name, field]) => [
      name,
      isShown(field, entries) ? field.read(entries[name]!) : undefined,
    ]),
  )

export const isWhole = (group: Given) => Object.values(group).every((value) => value !== undefined)

/** What belongs together is given together or not at all. */
export const wholeOf = (groups: readonly Given[]): Given => Object.assign({}, ...groups.filter(isWhole))

/** What the calculator is given and the task records, or null when it cannot run. */
export function inputsFor({ needs = {}, alsoTakes = [] }: Check): Given | null {
  const given = { ...needs, ...wholeOf(alsoTakes) }
  if (!isWhole(needs) || Object.keys(given).length === 0) return null
  const absent = alsoTakes.flatMap(Object.keys).map((name) => [name, null] as const)
  return { ...Object.fromEntries(absent), ...given }
}
