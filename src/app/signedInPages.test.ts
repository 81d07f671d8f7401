/*
 * Checks that the sidebar's paths are keys of the table of pages, written exactly alike; a failure
 * lists the entries without one.
 */
import { expect, test } from 'vitest'
import { NAV_ITEMS } from '@/shell/navigation'
import { SIGNED_IN_PAGES } from './signedInPages'

test('every entry of the sidebar has its page', () => {
  expect(NAV_ITEMS.filter(({ path }) => !(path in SIGNED_IN_PAGES))).toEqual([])
})
