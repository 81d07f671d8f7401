/*
 * Checks that codes in a reason become words while typed parts stay as they are. The English
 * expectation has to come before the switch.
 */
import { expect, test } from 'vitest'
import { switchLanguage } from '@/core/translations'
import { reasonText } from './reasonText'

test('a reason that somebody chose is named in the reader’s language beside those that others typed', async () => {
  expect(reasonText('UNSAFE_OBSERVATION · PTW-00016 · NEW_HAZARD · Gas')).toBe(
    'Unsafe observation · PTW-00016 · New hazard · Gas',
  )
  await switchLanguage('ar')
  // A code left untranslated would fail by its capitals.
  expect(reasonText('VALIDITY_ENDED')).toMatch(/^[^A-Z]+$/)
})
