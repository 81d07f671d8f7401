/*
 * Checks the rules for a failed item: when it forbids the use of the machine, what it still lacks,
 * and what of it is sent.
 */
import { expect, test } from 'vitest'
import type { ItemImpact } from '../assetRecords'
import { answersIn, type Entry, forbidsUse, lacksPhoto, lacksRepairDate, photosIn } from './entries'

// Without a category the impact decides. A forbids the use even for an observation, B permits it
// even for a blocking item, and a PASS ignores a category left over from before.
test.each<[Entry, ItemImpact, boolean]>([
  [{ outcome: 'FAIL' }, 'ASSET_USE_BLOCKING', true],
  [{ outcome: 'FAIL' }, 'OBSERVATION', false],
  [{ outcome: 'FAIL', defectCategory: 'A' }, 'OBSERVATION', true],
  [{ outcome: 'FAIL', defectCategory: 'B' }, 'ASSET_USE_BLOCKING', false],
  [{ outcome: 'PASS', defectCategory: 'A' }, 'ASSET_USE_BLOCKING', false],
])('%o for an item with %s forbids the use of the machine: %s', (entry, impact, isForbidden) => {
  expect(forbidsUse({ impact }, entry)).toBe(isForbidden)
})

const ITEM = { id: 'hook', answerType: 'PASS_FAIL', isRequired: true, evidenceRequired: true } as const
const photos = [new File([], 'hook.png')]

/**
 * The pair reads: lacks its photo, lacks its repair date.
 */
const lacks = (hook: Entry) => [lacksPhoto(ITEM, { hook }), lacksRepairDate(ITEM, { hook })]

test('a defect needs its photo, and one that may wait the day of its repair', () => {
  expect(lacks({ outcome: 'PASS' })).toEqual([false, false])
  expect(lacks({ outcome: 'FAIL', defectCategory: 'A' })).toEqual([true, false])
  expect(lacks({ outcome: 'FAIL', defectCategory: 'B', photos })).toEqual([false, true])
  expect(lacks({ outcome: 'FAIL', defectCategory: 'B', repairDueDate: '2031-03-10' })).toEqual([true, false])
})

test('what was entered for a defect is not sent once the item turns out to be in order', () => {
  // The entry keeps its category and photos after the change to PASS; they are dropped on the way
  // out.
  const entries = { hook: { outcome: 'PASS', defectCategory: 'A', photos } as const }
  // toEqual passes over keys that are undefined, such as the empty notes.
  expect(answersIn([ITEM], entries)).toEqual([{ templateItemId: 'hook', outcome: 'PASS', photoCount: 0 }])
  expect(photosIn([ITEM], entries)).toEqual([])
})
