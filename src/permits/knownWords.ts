import { codeText } from '@/core/codeText'
import { reasonText } from '@/core/reasonText'
import { textIn } from '@/core/translations'
import type { KnownPlaces } from './permitRecords'

type Known = Pick<KnownPlaces['places'][number], 'kind' | 'typed' | 'typedAr'>

/** What somebody has written of a place. An accident's kind stands before it. */
export const knownWords = (language: string, { kind, typed = '', typedAr }: Known) =>
  [kind && codeText('hse', 'class', kind), textIn(language, typed, typedAr)]
    .filter(Boolean)
    .map((part) => reasonText(part!))
    .join(' · ')
