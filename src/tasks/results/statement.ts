/** What a statement means for the work, the most urgent first. */
export const VERDICTS = ['NOT_MET', 'TO_PROVIDE', 'DECIDE', 'MET'] as const

export type Verdict = (typeof VERDICTS)[number]

/** One statement of a result. Without a verdict it only informs, as a volume does. */
export interface Statement {
  text: string
  verdict?: Verdict
  /** What to say where it stands without the rest of its result. */
  alone?: string
}

/** Nothing when none of them judges. */
export const mostUrgent = (statements: readonly Pick<Statement, 'verdict'>[]) =>
  VERDICTS.find((verdict) => statements.some((statement) => statement.verdict === verdict))
