/** What a refusal ends with on its last line, when that is a list of what stands in the way. */
export function listInRefusal<Item>(refusal: string): Item[] | null {
  const [list] = /\[.*\]$/.exec(refusal.split('\n').at(-1) ?? '') ?? []
  if (!list) return null
  try {
    return JSON.parse(list) as Item[]
  } catch {
    return null
  }
}
