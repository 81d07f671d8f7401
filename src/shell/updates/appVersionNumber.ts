/** A version's three numbers; null for what is none. */
export function parseAppVersion(text: string): [number, number, number] | null {
  const found = /^v?(\d{1,4})(?:\.(\d{1,4}))?(?:\.(\d{1,6}))?$/.exec(text.trim())
  return found && [Number(found[1]), Number(found[2] ?? 0), Number(found[3] ?? 0)]
}

/** As people say it: "2.4.1", and "3.0" for 3.0.0. */
export function formatVersion(text: string): string {
  const numbers = parseAppVersion(text)
  if (!numbers) return text
  return (numbers[2] === 0 ? numbers.slice(0, 2) : numbers).join('.')
}
