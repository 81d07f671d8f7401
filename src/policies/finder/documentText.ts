import { withLatinDigits } from '@/ui/typedNumber'

/** One way to write digits, decimal points and spaces, whoever typed the document. */
export const normalizeDocumentText = (text: string) =>
  withLatinDigits(text.normalize('NFKC'))
    .replaceAll('\u0640', '')
    .replaceAll('\u066B', '.')
    .replaceAll('\u066A', '%')
    // 2,5 is a decimal; 1,500 and 1,50 are left alone.
    .replace(/(\d),(?=\d(?!\d))/g, '$1.')
    .replace(/[ \t\u00A0]+/g, ' ')

export interface Sentence {
  sentence: string
  /** Where it begins in the text. */
  offset: number
}

// A point before a digit is a decimal's.
const SENTENCES = /[^\n;؛!?؟]+?(?:\.(?!\d)|[\n;؛!?؟]|$)/g

export const splitSentences = (text: string): Sentence[] =>
  Array.from(text.matchAll(SENTENCES), ({ 0: run, index }) => ({
    sentence: run.trim(),
    offset: index,
  })).filter(({ sentence }) => sentence)
