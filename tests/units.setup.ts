import { cleanup } from '@testing-library/react'
import { afterEach, beforeAll } from 'vitest'
import { switchLanguage, translationsReady } from '@/core/translations'

beforeAll(async () => {
  await translationsReady
  await switchLanguage('en')
})

afterEach(() => {
  cleanup()
  localStorage.clear()
  sessionStorage.clear()
})
