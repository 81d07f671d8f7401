import { JSDOM } from 'jsdom'
import { afterAll, beforeAll, vi } from 'vitest'

const { window } = new JSDOM('', { url: 'https://application.example' })

function openBrowser() {
  vi.stubGlobal('window', window)
  vi.stubGlobal('document', window.document)
  vi.stubGlobal('navigator', window.navigator)
}

// The application's services ask for it as they load: import this before them.
openBrowser()

/** Gives the tests of a file what a browser has. All files of a worker share this module, so each has to ask. */
export function inBrowser() {
  beforeAll(openBrowser)
  afterAll(() => void vi.unstubAllGlobals())
}
