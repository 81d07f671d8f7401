/*
 * Checks that moving a step renumbers the list without changing ids, and how the edits of two
 * engineers to the same steps are merged. Steps are written as short strings, which `steps` turns
 * into records and `described` turns back.
 */
import { expect, test } from 'vitest'
import type { WorkStep } from './methodStatementRecords'
import { mergeSteps, moved, newWorkStep } from './workSteps'

/**
 * Text without a colon, such as 'Test', gets no id and therefore counts as newly added when
 * merged.
 */
const steps = (...described: string[]): WorkStep[] =>
  described.map((description, place) => ({
    ...newWorkStep(place + 1),
    // "b: Dig" is the step that was saved as b.
    ...(description.includes(': ') && { id: description.split(': ')[0]! }),
    description,
  }))

const described = (list: WorkStep[]) => list.map(({ description }) => description)

test('a step that moves keeps its id, and all are counted anew', () => {
  const list = moved(steps('a: Dig', 'b: Lay', 'c: Fill'), 1, 0)
  expect(list.map(({ id, sequenceNo }) => [id, sequenceNo])).toEqual([
    ['b', 1],
    ['a', 2],
    ['c', 3],
  ])
})

test.for<[what: string, mine: string[], theirs: string[], together: string[]]>([
  [
    'each changed another step',
    ['a: Dig deep', 'b: Lay'],
    ['a: Dig', 'b: Lay flat'],
    ['a: Dig deep', 'b: Lay flat'],
  ],
  [
    'both changed the same one',
    ['a: Dig deep', 'b: Lay'],
    ['a: Dig by hand', 'b: Lay'],
    ['a: Dig by hand', 'b: Lay'],
  ],
  [
    'both added one',
    ['a: Dig', 'b: Lay', 'Test'],
    ['a: Dig', 'b: Lay', 'c: Fill'],
    ['a: Dig', 'b: Lay', 'c: Fill', 'Test'],
  ],
  ['one was removed here', ['b: Lay'], ['a: Dig', 'b: Lay flat'], ['b: Lay flat']],
  ['one was removed there', ['a: Dig deep', 'b: Lay'], ['b: Lay'], ['b: Lay']],
])('two engineers at the same steps: %s', ([, mine, theirs, together]) => {
  // `isLater` keeps its default, so the colleague wins a conflict: 'a: Dig deep' against 'a: Dig
  // by hand' leaves 'a: Dig by hand'.
  expect(described(mergeSteps(steps('a: Dig', 'b: Lay'), steps(...mine), steps(...theirs)))).toEqual(together)
})
