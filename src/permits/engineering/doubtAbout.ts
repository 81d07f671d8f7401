import { codeText } from '@/core/codeText'

const DOUBTED_ABOVE: Partial<Record<string, number>> = { legsCarrying: 3, reviewAboveUtilization: 1 }

/** What to say beside a number that a calculator takes, and that is hardly meant so. */
export const doubtAbout = (field: string, value: string | number | null | undefined) =>
  Number(value) > (DOUBTED_ABOVE[field] ?? Infinity) ? codeText('engineering', 'doubt', field) : undefined
