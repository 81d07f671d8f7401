/** Each gives the number back when a calculator can use it, and nothing otherwise. */
type Admission = (value: number | undefined) => number | undefined

const only =
  (isAdmitted: (value: number) => boolean): Admission =>
  (value) =>
    value !== undefined && isAdmitted(value) ? value : undefined

export const positive = only((value) => value > 0)
export const notNegative = only((value) => value >= 0)
export const atLeastOne = only((value) => value >= 1)
export const upTo = (most: number) => only((value) => value >= 0 && value <= most)

/** The same for several answers at once, by their names. */
export const allNotNegative = <Name extends string>(
  answers: Record<Name, number | undefined>,
  names: readonly Name[],
) =>
  Object.fromEntries(names.map((name) => [name, notNegative(answers[name])])) as Partial<Record<Name, number>>

export const someOf = <Item>(list: readonly Item[]) => (list.length > 0 ? list : undefined)
