import { KEYWORDS } from './catalogue/keywords'
import type { GovernedParameter } from './governedParameters'

/** How documents and questions speak of a limit, in both languages. */
export function keywordsOf({ key }: GovernedParameter): readonly string[] {
  const { keywordsEn, keywordsAr } = KEYWORDS[key]
  return [...keywordsEn, ...keywordsAr]
}
