import { cleanup, configure } from '@testing-library/react'
import i18next from 'i18next'
import { afterEach, beforeAll } from 'vitest'
import { switchLanguage, translationsReady } from '@/core/translations'
import arabic from '@/locales/ar'
import english from '@/locales/en'

// What a screen fetches when it needs it may take its time on a busy machine.
configure({ asyncUtilTimeout: 60_000 })

/** The simulated browser lays nothing out, so nothing there ever changes its size. */
globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
}

/** Nor does it scroll. New browsers answer a promise, which no effect may pass on. */
Element.prototype.scrollIntoView ??= async () => {}

beforeAll(async () => {
  await translationsReady
  // Pages fetch their texts when they are shown; here they are at hand, so that a test need not wait.
  for (const [language, texts] of Object.entries({ en: english, ar: arabic })) {
    for (const [namespace, bundle] of Object.entries(texts)) {
      i18next.addResourceBundle(language, namespace, bundle)
    }
  }
  await switchLanguage('en')
})

afterEach(() => {
  cleanup()
  localStorage.clear()
  sessionStorage.clear()
  history.replaceState(null, '')
})
