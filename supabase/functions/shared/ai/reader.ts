import { Refusal } from '../backend.ts'

/** For whom a model writes. */
export const LANGUAGES = { en: 'English', ar: 'Arabic' }
export type Reader = keyof typeof LANGUAGES

export const readerOf = (language: unknown): Reader => (language === 'en' ? 'en' : 'ar')

/** Not a sentence of the database's, so it comes in the reader's own language. */
const NO_PROVIDER = {
  en: 'No AI provider is set up yet. Add a key in AI Provider Settings, or ask the owner to add one for the organization.',
  ar: 'لم يُضبط مزوّد ذكاء اصطناعي بعد. أضف مفتاحًا في إعدادات مزوّد الذكاء الاصطناعي، أو اطلب من المالك إضافة مفتاح للمؤسسة.',
}

export const noProvider = (reader: Reader) => new Refusal(NO_PROVIDER[reader], 'AI_NOT_CONFIGURED')

/** What a model wrote where a text was asked for. */
export const wordsIn = (value: unknown) => (typeof value === 'string' ? value.trim() : '')
