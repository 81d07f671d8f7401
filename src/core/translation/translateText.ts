import { isAutoTranslateEnabled } from '../autoTranslate'
import type { LanguageCode } from '../translations'
import { requestTranslations } from './requestTranslations'
import { needsTranslation } from './textLanguage'
import { announceTranslations } from './translationChanges'

const BATCH_SIZE = 50
const COLLECTING_MS = 250
const NEXT_BATCH_MS = 50

type Caller = (text: string) => void

interface TranslationQueue {
  /** Replaced with a new map at each change, so that screens notice it. */
  translated: ReadonlyMap<string, string>
  /** Who waits for which text, in the order of the first requests. */
  waiting: Map<string, Caller[]>
  timer?: ReturnType<typeof setTimeout>
}

const newQueue = (): TranslationQueue => ({ translated: new Map(), waiting: new Map() })

const queues: Record<LanguageCode, TranslationQueue> = { ar: newQueue(), en: newQueue() }

/** Once the backend has said that it cannot translate, no text is sent until the page is reloaded. */
let isUnavailable = false

export const translationsInto = (target: LanguageCode) => queues[target].translated

export const translationOf = (text: string, target: LanguageCode) => translationsInto(target).get(text)

/** Answers the text to show: its translation, or the text itself when there is none. */
export function translateText(text: string, target: LanguageCode): Promise<string> {
  if (isUnavailable || !needsTranslation(text, target) || !isAutoTranslateEnabled()) {
    return Promise.resolve(text)
  }
  const { translated, waiting } = queues[target]
  const translation = translated.get(text)
  if (translation) return Promise.resolve(translation)
  return new Promise((resolve) => {
    waiting.set(text, [...(waiting.get(text) ?? []), resolve])
    startTimer(target, COLLECTING_MS)
  })
}

function startTimer(target: LanguageCode, delay: number) {
  queues[target].timer ??= setTimeout(() => void flushTranslations(target), delay)
}

function takeBatch({ waiting }: TranslationQueue) {
  const batch = [...waiting].slice(0, BATCH_SIZE)
  for (const [text] of batch) waiting.delete(text)
  return batch
}

async function flushTranslations(target: LanguageCode) {
  const queue = queues[target]
  queue.timer = undefined
  const batch = takeBatch(queue)
  if (queue.waiting.size > 0) startTimer(target, NEXT_BATCH_MS)
  const texts = batch.map(([text]) => text)
  const { translations, isConfigured } = await requestTranslations(texts, target)
  if (!isConfigured) isUnavailable = true
  const translated = new Map(queue.translated)
  for (const [text, callers] of batch) {
    const translation = translations.get(text)
    if (translation) translated.set(text, translation)
    for (const answer of callers) answer(translation || text)
  }
  queue.translated = translated
  if (translations.size > 0) announceTranslations()
}
