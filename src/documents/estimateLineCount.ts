/** How many lines a text takes in a column of this width, more or less: not every program grows its row. */
export function estimateLineCount(text: string | null | undefined, width: number) {
  const perLine = Math.max(4, width * 1.15 - 1)
  return (text ?? '')
    .split('\n')
    .reduce((lines, part) => lines + Math.max(1, Math.ceil(part.length / perLine)), 0)
}
