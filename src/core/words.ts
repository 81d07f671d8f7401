import { withLatinDigits } from '@/ui/typedNumber'

const MARKS = /[\u0610-\u061a\u064b-\u065f\u0670\u06d6-\u06ed\u0640]/g

const LETTERS: Record<string, string> = { أ: 'ا', إ: 'ا', آ: 'ا', ٱ: 'ا', ة: 'ه', ى: 'ي', ؤ: 'و', ئ: 'ي' }

/** One form for all spellings of a text: bare lower-case words, and one letter for each that Arabic writes in several ways. */
export const foldText = (text: string) =>
  text
    .toLowerCase()
    .replace(MARKS, '')
    .replace(/[أإآٱةىؤئ]/g, (letter) => LETTERS[letter]!)
    .replace(/[^\p{L}\p{N}\s]/gu, ' ')
    .replace(/\s+/g, ' ')
    .trim()

/** The words by which records find each other wherever people typed them, in one spelling. The backend compares them alike. */
export const wordsOf = (text: string) =>
  withLatinDigits(foldText(text))
    .replace(/(\p{L})(?=\d)/gu, '$1 ')
    .replace(/(^| )عبد ال/g, '$1عبدال')
