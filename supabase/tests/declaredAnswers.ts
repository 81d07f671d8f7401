/** What a service declares of an answer, or of a part of it. Where nothing of this is said, it may be anything. */
export interface Declared {
  /** A simple type or a single value, as TypeScript writes it: `string`, `null`, `"UNFIT"`. */
  is?: string
  items?: Declared
  fields?: Record<string, Declared>
  oneOf?: Declared[]
}

/** A place in the application that asks a function of the database. */
export interface Question {
  file: string
  args: Declared
  answer: Declared
}

/** The questions, by the function's name. */
export type Questions = Record<string, Question[]>

interface Difference {
  at: string
  value: unknown
}

/** Where a value is something else than declared. */
function differences(at: string, value: unknown, { is, items, fields, oneOf }: Declared): Difference[] {
  const itself = [{ at, value }]
  if (is) return [typeof value, JSON.stringify(value)].includes(is) ? [] : itself
  if (items) {
    return Array.isArray(value) ? value.flatMap((item) => differences(`${at}[]`, item, items)) : itself
  }
  if (fields) {
    if (typeof value !== 'object' || value === null || Array.isArray(value)) return itself
    const given = value as Record<string, unknown>
    return Object.entries(fields).flatMap(([name, field]) => differences(`${at}.${name}`, given[name], field))
  }
  if (oneOf) {
    const found = oneOf.map((one) => differences(at, value, one))
    if (found.some(({ length }) => length === 0)) return []
    // A record that lacks a field: name the field, and not the record, which isn't null either.
    return found.find((within) => within.every((difference) => difference.at !== at)) ?? itself
  }
  return []
}

/** Fails where the database has answered something else than the application reads. */
export function holdToDeclared(name: string, args: object, answer: unknown, questions: Question[] = []) {
  // Where it is asked in several ways, which answer differently, those count that ask as the test does.
  const same = questions.filter((question) => differences('', args, question.args).length === 0)
  for (const { file, answer: declared } of same.length > 0 ? same : questions) {
    const found = differences(`${name}()`, answer, declared).map(
      ({ at, value }) => `${at} is ${JSON.stringify(value)}`,
    )
    if (found.length > 0) {
      throw new Error(
        `${file} declares another answer: ${[...new Set(found)].join(', ')}. ` +
          'Look at the SQL, at the type, and at what the test has stored.',
      )
    }
  }
}
