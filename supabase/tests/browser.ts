import { JSDOM } from 'jsdom'
import { afterAll, vi } from 'vitest'

// What a browser has, and the application's services ask as they load: import this before them.
const { window } = new JSDOM('', { url: 'https://application.example' })
vi.stubGlobal('window', window)
vi.stubGlobal('document', window.document)
vi.stubGlobal('navigator', window.navigator)
afterAll(() => void vi.unstubAllGlobals())
