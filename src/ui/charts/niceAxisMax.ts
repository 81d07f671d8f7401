/** Where the axis ends: a round number not below the largest value. Few whole things are counted off one by one. */
export function niceAxisMax(largest: number, isWhole: boolean): number {
  if (isWhole && largest <= 4) return 4
  if (largest <= 0) return 1
  const power = 10 ** Math.floor(Math.log10(largest))
  return power * [1, 2, 5, 10].find((step) => step >= largest / power)!
}
