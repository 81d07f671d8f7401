/*
 * Checks that the kinds of record named in the English texts lead to paths which the table of
 * pages knows.
 */
import { matchPath } from 'react-router'
import { expect, test } from 'vitest'
import { recordPage } from '@/core/recordPages'
import texts from '@/locales/en'
import { SIGNED_IN_PAGES } from './signedInPages'

test.each([
  ['searches find', texts.assistant.kinds],
  ['the dashboard tells news of', texts.dashboard.sec.type],
  ['the dashboard misses papers of', texts.dashboard.sec.gap],
])('each kind of record that %s has a page', (_, kinds) => {
  // A kind without an address leaves an empty path, which fits none of the patterns. The query is
  // cut off because `matchPath` compares paths alone.
  const leadingNowhere = Object.keys(kinds).filter((kind) => {
    const [path = ''] = (recordPage(kind, '7') ?? '').split('?')
    return !Object.keys(SIGNED_IN_PAGES).some((page) => matchPath(page, path))
  })
  expect(leadingNowhere).toEqual([])
})
