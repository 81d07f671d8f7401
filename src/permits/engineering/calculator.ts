import type { StatedValue } from './statedValues'

export const CALCULATOR_GROUPS = ['CONVERT', 'PIPE', 'GEOMETRY', 'LIFTING', 'RIGGING', 'CRANE'] as const
export type CalculatorGroup = (typeof CALCULATOR_GROUPS)[number]

/** What the user typed or chose, by field. */
export type RawFields = Partial<Record<string, string>>

export interface FieldSpec {
  /** Also names its label. */
  key: string
  /** A number comes with its data state. */
  kind: 'num' | 'text' | 'select'
  optional?: true
  /** An empty one stands for no choice. */
  options?: readonly string[]
  /** What counts, and is shown, until something is chosen. */
  preset?: string
  show?: (raw: RawFields) => boolean
  /** Another choice that goes along with this one until a number stands beside it. */
  takesAlong?: { choice: string; until: string }
}

export interface Calculator<Result> {
  group: CalculatorGroup
  fields: FieldSpec[]
  run: (raw: RawFields, read: (key: string) => StatedValue) => Result
}

type Extra = Omit<FieldSpec, 'key' | 'kind'>

export const num = (key: string, extra: Extra = {}): FieldSpec => ({ key, kind: 'num', ...extra })
export const text = (key: string, extra: Extra = {}): FieldSpec => ({ key, kind: 'text', ...extra })
export const select = (key: string, options: readonly string[], extra: Extra = {}): FieldSpec => ({
  key,
  kind: 'select',
  options,
  ...extra,
})

/** The stated values of these fields. */
export const readAll = <Key extends string>(keys: readonly Key[], read: (key: string) => StatedValue) =>
  Object.fromEntries(keys.map((key) => [key, read(key)])) as Record<Key, StatedValue>
