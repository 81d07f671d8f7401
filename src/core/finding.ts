import { withLatinDigits } from '@/ui/typedNumber'
import { shownTranslations } from './shownText'
import { foldText } from './words'

/** Words this short are whole without the article that they seem to begin with. */
const SHORTEST = 4

export function withoutArticle(word: string) {
  const bare = word.length > SHORTEST ? word.replace(/^ال/, '') : word
  return bare.length > SHORTEST ? bare.replace(/^[وبف]ال/, '').replace(/^لل/, '') : bare
}

/**
 * The words that a search compares: folded, without articles, with Latin digits, and a code and a name like "عبدالله" in
 * their parts: "cr 0002".
 */
export const bareWords = (text: string) =>
  withLatinDigits(foldText(text))
    .replace(/(^| )عبدال/g, '$1عبد ال')
    .replace(/(\p{L})(?=\d)/gu, '$1 ')
    .split(' ')
    .map(withoutArticle)

/** What people also call a thing, beside its word in the catalogue. */
const ALSO_CALLED: Record<string, string> = {
  ونش: 'رافعه',
  كلارك: 'رافعه شوكيه',
  صاروخ: 'جلاخه',
  سلبه: 'حبل',
}

/** How else a letter is written, where it is not the same one with a mark. */
const SPELLINGS: Record<string, string> = { ا: 'اٱ', ه: 'هة', ي: 'يى' }

/** The letters of a word, however it is spelled. Texts are compared with their marks apart from their letters. */
const spelled = (word: string) =>
  [...word]
    .map((letter) => {
      const digits = /\d/.test(letter) ? String.fromCharCode(0x660 + +letter, 0x6f0 + +letter) : ''
      return `[${SPELLINGS[letter] ?? letter}${digits}][\\p{M}ـ]*`
    })
    .join('')

/**
 * A pattern for words that stand in a text as one piece, each perhaps with its article. Texts are not folded one by one:
 * there may be thousands.
 */
const inOnePiece = (words: string[]): string =>
  words
    .map((word, place) => {
      const also = ALSO_CALLED[word]
      const before = /^\d/.test(word) ? '[^\\p{L}\\p{N}]*' : '[^\\p{L}\\p{N}]+(?:[وبف]?ال|لل)?'
      return `${place > 0 ? before : ''}(?:${spelled(word)}${also ? `|${inOnePiece(also.split(' '))}` : ''})`
    })
    .join('')

/** What may stand anywhere in a text. A number belongs to the word before it: "pump 1". */
const piecesOf = (words: string[]) =>
  words.reduce<string[][]>((pieces, word) => {
    if (/^\d/.test(word) && pieces.length > 0) pieces.at(-1)!.push(word)
    else pieces.push([word])
    return pieces
  }, [])

type Texts = readonly (string | null | undefined)[]

const everything = () => true

/** Tells which records a search means: its words stand in their texts, as written or as shown, however spelled. */
export function finder(search: string): (texts: Texts) => boolean {
  const typed = search.trim().toLowerCase()
  if (typed === '') return everything
  const words = bareWords(search.normalize('NFD').replace(/\p{M}/gu, ''))
  const patterns = words[0] ? piecesOf(words).map((piece) => new RegExp(inOnePiece(piece), 'iu')) : []
  const shown = shownTranslations()
  return (texts) => {
    const translated = shown.size > 0 ? texts.map((text) => text && shown.get(text)) : []
    const text = [...texts, ...translated].join(' ')
    if (text.toLowerCase().includes(typed)) return true
    const bare = text.normalize('NFD')
    return patterns.length > 0 && patterns.every((pattern) => pattern.test(bare))
  }
}
