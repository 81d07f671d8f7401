import { normalizeMatchText } from '../factorSuggest'

const listed = (words: string) => new Set(words.split(' '))

/** Words that say nothing of their own. */
const MATCH_STOP_WORDS = listed(
  'و في من علي الي مع عن ثم او هذه هذا التي الذي بعد قبل كل عند داخل تحت فوق اثناء بسبب نتيجه ' +
    'the and of to for with on in at by a an or from into during due while',
)

/** Stems that mean the same to whoever looks for similar work: each list becomes its key. */
const SAME_WORDS = {
  عامل: 'عمال عامل اشخاص شخص افراد فرد',
  حفر: 'خندق خنادق حفر حفري حفريات',
  مرفق: 'كابل كوابل مرفق مرافق',
  مدفون: 'مدفون ارض',
  صدم: 'دهس صدم اصطدام ضرب',
  معده: 'معد معده معدات مركب الي',
  سقوط: 'وقوع سقوط',
  انهيار: 'تهدم انهيار',
  جانب: 'جدران جوانب جدار جانب',
  worker: 'worker person people operative',
  excavat: 'trench excavation excavat pit',
  utility: 'cable utility utiliti',
  strike: 'struck hit strike strik',
  collapse: 'collapse cave',
}

const MATCH_SYNONYMS = new Map(
  Object.entries(SAME_WORDS).flatMap(([meaning, words]) =>
    words.split(' ').map((word): [string, string] => [word, meaning]),
  ),
)

/** Words that stand in the description of any step. */
const GENERIC_STEP_WORDS = listed(
  'تركيب تثبيت تجهيز عمل اعمال اعم استخدام واسط موقع install installation fix work using site',
)

/** The article and what is written together with it go, and the ending of the number. */
const arabicStem = (word: string) =>
  word
    .replace(/^(?:وال|بال|كال|فال|لل|ال)(?=..)/, '')
    .replace(/^[وب](?=...)/, '')
    .replace(/(?<=..)يا$/, 'ي')
    .replace(/(?<=...)(?:ات|ين|ون|ها|ه)$/, '')

/** "es" of a short word stays, and is not read as a mere "s". */
const englishStem = (word: string) =>
  word.replace(/(?:ing|es|s)$/, (ending, place: number) => (place >= 3 ? '' : ending))

function stemOf(word: string) {
  const stem = englishStem(arabicStem(word))
  return MATCH_SYNONYMS.get(stem) ?? stem
}

/** The words of a text that tell what it is about, as stems. */
export const tokenizeForMatch = (text: string) =>
  normalizeMatchText(text)
    .split(/[^a-z0-9\u0621-\u064a]+/)
    .filter((word) => word && !MATCH_STOP_WORDS.has(word))
    .map(stemOf)
    .filter((stem) => stem.length > 1 && !MATCH_STOP_WORDS.has(stem))

export const wordsOf = (text: string): ReadonlySet<string> => new Set(tokenizeForMatch(text))

/** Those by which the descriptions of two steps differ from any other's. */
export const stepWordsOf = (text: string): ReadonlySet<string> =>
  new Set(tokenizeForMatch(text).filter((word) => !GENERIC_STEP_WORDS.has(word)))

/** How much of two sets is in both, from 0 to 1. */
export function similarity(
  a: ReadonlySet<string>,
  b: ReadonlySet<string>,
  weightOf: (item: string) => number = () => 1,
) {
  let shared = 0
  let total = 0
  for (const item of a) {
    const weight = weightOf(item)
    total += weight
    if (b.has(item)) shared += 2 * weight
  }
  for (const item of b) total += weightOf(item)
  return shared && shared / total
}
