/**
 * A value that lies exactly on a limit must fall on the limit's own side, although 0.1 + 0.2 is a little
 * more than 0.3 for a computer. A billionth of a metre or a kilogram is below anything that site
 * instruments can tell apart.
 */
const TOLERANCE = 1e-9

export const isAtLeast = (value: number, limit: number) => value >= limit - TOLERANCE
export const isAtMost = (value: number, limit: number) => value <= limit + TOLERANCE
export const isAbove = (value: number, limit: number) => !isAtMost(value, limit)
export const isBelow = (value: number, limit: number) => !isAtLeast(value, limit)

/** Halves go up, also below zero. */
export const rounded = (value: number, decimals: number) =>
  Math.round(value * 10 ** decimals) / 10 ** decimals
