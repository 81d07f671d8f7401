export interface MatchableFactor {
  key: string
  keywordsEn: readonly string[]
  keywordsAr: readonly string[]
}

export interface FactorSuggestion {
  key: string
  /** The keywords that were found, as the factor writes them. */
  matched: string[]
}

/** Makes texts comparable that differ only in how somebody typed them: case, Arabic vowel signs and letter variants. */
export const normalizeMatchText = (text: string) =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[\u064B-\u0652\u0640]/g, '')
    .replace(/[\u0622\u0623\u0625]/g, '\u0627')
    .replace(/\u0649/g, '\u064A')
    .replace(/\u0629/g, '\u0647')

/** Finds the hazard factors that a text speaks of, without those that it already carries. */
export function suggestFactors(
  text: string,
  factors: readonly MatchableFactor[],
  carried: readonly string[] = [],
): FactorSuggestion[] {
  const searched = normalizeMatchText(text)
  if (!searched.trim()) return []
  const isFound = (keyword: string) => {
    const sought = normalizeMatchText(keyword).trim()
    return sought.length > 1 && searched.includes(sought)
  }
  return factors
    .filter(({ key }) => !carried.includes(key))
    .map(({ key, keywordsEn, keywordsAr }) => ({
      key,
      matched: [...keywordsEn, ...keywordsAr].filter(isFound),
    }))
    .filter(({ matched }) => matched.length > 0)
}
