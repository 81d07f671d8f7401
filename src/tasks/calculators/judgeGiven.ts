import { check } from './check'

/** Judges each measurement that is there, and leaves the results of the others out. */
export function judgeGiven<Inputs extends object, Result>(
  inputs: Inputs,
  judgements: { [Input in keyof Inputs]?: (value: number) => Partial<Result> },
): Partial<Result> {
  const result: Partial<Result> = {}
  for (const input of Object.keys(judgements) as (string & keyof Inputs)[]) {
    const value = inputs[input] as number | null | undefined
    if (value == null) continue
    check({ [input]: value }, 'must be zero or a positive number')
    Object.assign(result, judgements[input]!(value))
  }
  return result
}
