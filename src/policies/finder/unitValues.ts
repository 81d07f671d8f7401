import type { LimitUnit } from '@/limits/governedParameters'

export interface UnitValue {
  /** In `unit`. */
  value: number
  unit: LimitUnit
  /** As the document has it: "6 ft". */
  matchedText: string
}

interface UnitPattern {
  unit: LimitUnit
  /** From the number as written to `unit`. */
  factor: number
  /** How documents write it, as patterns; the first that fits is taken. */
  forms: string[]
}

/** Longer units come before those that they end in. */
export const UNIT_PATTERNS: readonly UnitPattern[] = [
  { unit: 'm', factor: 0.01, forms: ['cm', 'centimet(?:er|re)s?', 'سنتيمترات', 'سنتيمتر', 'سنتيمتراً', 'سم'] },
  { unit: 'm', factor: 0.001, forms: ['mm', 'millimet(?:er|re)s?', 'ملليمترات', 'ملليمتر', 'مليمتر', 'مم'] },
  { unit: 'm', factor: 0.3048, forms: ['ft', 'feet', 'foot', 'أقدام', 'قدمًا', 'قدما', 'قدم'] },
  { unit: 'm', factor: 0.0254, forms: ['in\\.', 'inch', 'inches', 'بوصات', 'بوصة'] },
  {
    unit: 'm',
    factor: 1,
    forms: ['m', 'mtr', 'mtrs', 'met(?:er|re)s?', 'أمتار', 'امتار', 'مترًا', 'مترا', 'متر', 'م'],
  },
  { unit: 'percent', factor: 1, forms: ['%', 'percent', 'per cent', 'في المائة', 'بالمائة', 'بالمئة'] },
  { unit: 'minutes', factor: 60, forms: ['hours?', 'hrs?', 'ساعات', 'ساعة'] },
  { unit: 'minutes', factor: 1, forms: ['minutes?', 'mins?', 'دقائق', 'دقيقة'] },
  { unit: 'degrees', factor: 1, forms: ['°', 'degrees?', 'deg', 'درجات', 'درجة'] },
  {
    unit: 'ug_m3',
    factor: 1,
    forms: ['(?:[µμ]g|ug|mcg)\\s*/\\s*m[3³]', 'ميكرو[جغ]رام\\s*/\\s*م[3³]'],
  },
]

/** Begins only where its digits do, as a damaged file may hold thousands in a row. */
const NUMBER = '(?<!\\d)(\\d+(?:\\.\\d+)?)'

/** "5 metals" are no metres. */
const NO_LETTER = '(?![\\p{Script=Latin}\\u0621-\\u064A])'

const SEARCHES = UNIT_PATTERNS.map(({ forms, ...rest }) => ({
  ...rest,
  search: new RegExp(`${NUMBER}\\s?(?:${forms.join('|')})${NO_LETTER}`, 'giu'),
}))

/** Every number with a unit, in the order of the sentence. */
export function findUnitValues(sentence: string): UnitValue[] {
  const found: (UnitValue & { start: number; end: number })[] = []
  for (const { unit, factor, search } of SEARCHES) {
    for (const { 0: matchedText, 1: written, index: start } of sentence.matchAll(search)) {
      const end = start + matchedText.length
      if (found.some((other) => start < other.end && other.start < end)) continue
      const value = Math.round(Number(written) * factor * 10_000) / 10_000
      found.push({ value, unit, matchedText, start, end })
    }
  }
  return found
    .toSorted((one, other) => one.start - other.start)
    .map(({ value, unit, matchedText }) => ({ value, unit, matchedText }))
}
