import { readTypedNumber } from '@/ui/typedNumber'

/**
 * A number, perhaps behind a sign or two words, and the other end of its range: "~12", "up to 12", "from 10 m to 12 m",
 * "between 10 and 12". "45° and 2 legs" is none.
 */
const NUMBERS =
  /^[^\p{L}\d.,٠-٩۰-۹٫]*(?:\p{L}+[^\p{L}\d٠-٩۰-۹]+){0,2}([\d.,٠-٩۰-۹٫]+)(?:\s*(?:(?:\p{L}+|°)\s*)?(?:[-–—]|to|[إا]لى|(?<=(?:between|بين).*)(?:and|و))\s*([\d.,٠-٩۰-۹٫]+))?/iu

/** The one or two numbers with which a detail begins, each the smaller one where it could be two. */
export const numbersIn = (detail = '') =>
  (NUMBERS.exec(detail)?.slice(1) ?? [])
    .map((typed = '') => readTypedNumber(typed))
    .map(({ value, either }) => Number(either?.[0] ?? value))
    .filter((number) => number > 0)

/** Whether a detail is a number alone: "38", "max 38". "Beaufort 5" has a unit, and "manual, page 12" is no number. */
export const hasNoUnit = (detail = '') =>
  /\p{Nd}/u.test(detail) && /^(?:max(?:imum)?|(?:ب?حد |الحد ال)?[أا]قصى|\P{L})+$/iu.test(detail)

const WEIGHT = /^\s*([\d.,٠-٩۰-۹٫٬]+)\s*(?:(kg|كج|كغ|كيلو)|(?:t|tons?|tonnes?)\b|طن)/i

/** The kilograms with which a detail begins, as "21 t" and "21,000 kg" do; 0 where it begins with no weight. */
export function weightIn(detail = '') {
  const [, typed = '', isInKg] = WEIGHT.exec(detail) ?? []
  const { value, either } = readTypedNumber(typed, Boolean(isInKg))
  // Nobody has a crane lift 21 kg, nor 21,000 t.
  return Math.round(Number(either?.[isInKg ? 1 : 0] ?? value) * (isInKg ? 1 : 1000))
}

interface DetailField<Key> {
  key: Key
  /** Takes several lines. */
  isLong?: true
  craneOnly?: true
}

/** What a plan says of a lift, in the order in which it is edited and printed. */
const FIELDS = [
  { key: 'loadDescription', isLong: true },
  { key: 'verifiedWeightSource' },
  { key: 'loadDimensions' },
  { key: 'cogDescription' },
  { key: 'liftingPoints' },
  { key: 'riggingDescription', isLong: true },
  { key: 'accessories' },
  { key: 'craneModel', craneOnly: true },
  { key: 'craneConfiguration', craneOnly: true },
  { key: 'loadChartReference', craneOnly: true },
  { key: 'loadChartRevision', craneOnly: true },
  { key: 'radiusM' },
  { key: 'liftHeightM' },
  { key: 'slingAngleDeg' },
  { key: 'groundConditions' },
  { key: 'windLimit' },
  { key: 'windLimitSource' },
  { key: 'exclusionZone', isLong: true },
  { key: 'liftPath', isLong: true },
  { key: 'landingArea' },
  { key: 'tagLines' },
  { key: 'obstacles', isLong: true },
  { key: 'communications' },
  { key: 'sequence', isLong: true },
  { key: 'emergency', isLong: true },
  { key: 'assumptions', isLong: true },
] as const
export type LiftPlanDetail = (typeof FIELDS)[number]['key']
export const LIFT_PLAN_DETAIL_FIELDS: readonly DetailField<LiftPlanDetail>[] = FIELDS

export const isCraneLift = ({ equipmentType }: { equipmentType?: string }) =>
  (equipmentType || 'CRANE') === 'CRANE'
