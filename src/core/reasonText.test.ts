/*
 * Checks that a joined reason has its known codes worded part by part, while permit numbers, dates
 * and typed names pass unchanged.
 */
import { expect, test } from 'vitest'
import { switchLanguage } from '@/core/translations'
import { reasonText } from './reasonText'

test('a reason that somebody chose is named in the reader’s language beside those that others typed', async () => {
  expect(reasonText('UNSAFE_OBSERVATION · PTW-00016 · NEW_HAZARD · Gas')).toBe(
    'Unsafe observation · PTW-00016 · New hazard · Gas',
  )
  expect(reasonText('29/12/2026, 20:57 · NEW_HAZARD · WORKER_NOT_COMPETENT · Ahmed Ali · NEW_HAZARD')).toBe(
    '29/12/2026, 20:57 · New hazard · Not allowed to do this work · Ahmed Ali · New hazard',
  )
  await switchLanguage('ar')
  // One capital Latin letter fails this, so neither the bare code nor an English wording passes.
  expect(reasonText('VALIDITY_ENDED')).toMatch(/^[^A-Z]+$/)
})
