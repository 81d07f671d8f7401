export interface Measure {
  what: string
  measured: number
  unit: string
  /** The middle half of what was measured lies between these. */
  varies?: [from: number, to: number]
  /** The most that is allowed; without it the figure is only watched. */
  budget?: number
  /** What to look at first when the budget is not kept. */
  cause?: string
}

export const isKept = ({ measured, budget = Infinity }: Measure) => measured <= budget

/** The median of what was measured, and how much it varies. */
export function usual(values: number[]): Required<Pick<Measure, 'measured' | 'varies'>> {
  const sorted = values.toSorted((a, b) => a - b)
  const at = (share: number) => sorted[Math.floor(share * (sorted.length - 1))]!
  return { measured: at(0.5), varies: [at(0.25), at(0.75)] }
}

/** Two digits behind the point where they say something. Rounds up, so that no excess is rounded away. */
const shown = (value: number) => {
  const digits = value < 10 ? 100 : 1
  return String(Math.ceil(value * digits) / digits)
}

const toRow = (measure: Measure) => {
  const { what, measured, unit, varies, budget } = measure
  return [
    what,
    `${shown(measured)} ${unit}`,
    varies?.map(shown).join(' to ') ?? '',
    budget === undefined ? '' : `${shown(budget)} ${unit}`,
    budget === undefined ? '' : isKept(measure) ? 'yes' : 'NO',
  ]
}

export function printTable(measures: Measure[]) {
  const rows = [['', 'measured', 'mostly', 'at most', 'kept'], ...measures.map(toRow)]
  const widths = rows[0]!.map((_, column) => Math.max(...rows.map((row) => row[column]!.length)))
  for (const row of rows) console.log(row.map((cell, column) => cell.padEnd(widths[column]!)).join('  '))
  for (const measure of measures) {
    if (measure.cause && !isKept(measure)) console.log(`\n${measure.what}: ${measure.cause}`)
  }
}
