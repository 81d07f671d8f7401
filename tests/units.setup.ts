import { cleanup } from '@testing-library/react'
import { afterEach, beforeAll } from 'vitest'
import { switchLanguage, translationsReady } from '@/core/translations'

/** The simulated browser lays nothing out, so nothing there ever changes its size. */
globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
}

beforeAll(async () => {
  await translationsReady
  await switchLanguage('en')
})

afterEach(() => {
  cleanup()
  localStorage.clear()
  sessionStorage.clear()
})
