/*
 * Checks which hazards of earlier assessments are proposed for the steps of a new one, and with
 * what scores, against the real word and concept lists. Small builders make the steps, entries and
 * rows, and `proposed` shortens each match to hazard, row, step score and hazard score. Lists are
 * compared in order, so they pin the ranking too. The default limits apply: 0.34 for steps, 0.4
 * for hazards, two past steps.
 */
import { describe, expect, test } from 'vitest'
import { conceptLabel, conceptsIn } from './concepts'
import { type LibraryEntry, matchPastAssessments, type MatchStep } from './matchPastAssessments'

const step = (description: string, given: Partial<MatchStep> = {}): MatchStep => ({
  stepId: description,
  description,
  context: '',
  keys: [],
  rows: [],
  ...given,
})

/** A hazard with its controls, written under a step of one source. */
const entry = (stepText: string, hazardText: string, ...controls: string[]): LibraryEntry => ({
  id: `${stepText}/${hazardText}`,
  sourceId: 'source',
  sourceTitle: 'Villa 12',
  stepText,
  hazardText,
  personsExposed: null,
  impact: null,
  initialSeverity: null,
  initialLikelihood: null,
  finalSeverity: null,
  finalLikelihood: null,
  controls,
})

const rows = (...hazards: string[]) =>
  hazards.map((hazardText, place) => ({ id: `row ${place}`, hazardText }))

/** What is proposed, in short. */
const proposed = (steps: MatchStep[], entries: LibraryEntry[]) =>
  matchPastAssessments(steps, entries).map(({ rowId, entry: { hazardText }, stepScore, hazardScore }) => [
    hazardText,
    rowId,
    Number(stepScore.toFixed(3)),
    hazardScore && Number(hazardScore.toFixed(3)),
  ])

// "shortcut" holds the letters of "cut" and still has to yield nothing, while the inflected
// "excavating" has to be found.
test.each([
  ['cut the pipe', ['CUTTING', 'PIPEWORK']],
  ['shortcut', []],
  ['excavating', ['EXCAVATION']],
])('"%s" speaks of %j', (text, concepts) => {
  expect(conceptsIn(text)).toEqual(concepts)
})

test('a concept is named in the language of the reader, and an activity is none', () => {
  expect([
    conceptLabel('H_FIRE', 'ar'),
    conceptLabel('H_FIRE', 'en'),
    conceptLabel('HOT_WORK', 'en'),
  ]).toEqual(['حريق', 'fire', 'HOT_WORK'])
})

describe('from earlier assessments a step gets', () => {
  test('all hazards of a step that is worded alike, merged into those that it has', () => {
    const cutting = step('Cutting steel beams with an angle grinder', {
      keys: ['HOT_WORK'],
      rows: rows('Eye injury from flying particles', 'Fire from sparks'),
    })
    const past = 'Grinding and cutting of steel sections'
    const entries = [entry(past, 'Sparks causing fire'), entry(past, 'Noise', 'Ear plugs')]
    // Five stems of the step and four of the past one share "cutt" and "steel": 2 × 2 / 9 = 0.444.
    // The fire hazards reach 2 × 2 / 5 = 0.8 by words, but 0.9 by equal concepts. Noise scores 0,
    // below 0.4, so it gets no row.
    expect(proposed([cutting], entries)).toEqual([
      ['Sparks causing fire', 'row 1', 0.444, 0.9],
      ['Noise', null, 0.444, 0],
    ])
  })

  test('from the same kind of work in the other language, only what belongs to that work', () => {
    const past = 'تركيب السقالات'
    const entries = [
      entry(past, 'سقوط العمال من السقالة'),
      entry(past, 'سقوط الأدوات على المارة'),
      entry(past, 'الضوضاء', 'سدادات أذن'),
    ]
    // Without a shared word the score rests on concepts, so noise is held back: it belongs neither
    // to the shared work nor to its hazards. With no rows to compare, the hazard score is null and
    // not 0.
    expect(
      proposed([step('Erecting scaffold for facade works', { keys: ['SCAFFOLDING'] })], entries),
    ).toEqual([
      ['سقوط العمال من السقالة', null, 0.588, null],
      ['سقوط الأدوات على المارة', null, 0.588, null],
    ])
  })

  test('the hazard that it has already, said in the other language, as one to merge', () => {
    const scaffold = step('Scaffold for the facade', { rows: rows('Falls from height') })
    expect(proposed([scaffold], [entry('سقالات', 'سقوط العمال من السقالة')])).toEqual([
      ['سقوط العمال من السقالة', 'row 0', 1, 0.9],
    ])
  })

  test('what was written without a step, by the tools that it names', () => {
    // One source and a blank step make these a single past step, whose tools are read from the
    // hazards themselves.
    const entries = [entry('', 'Flying sparks of the grinder'), entry('', 'Slips on the stairs')]
    expect(proposed([step('Grinder')], entries)).toEqual([['Flying sparks of the grinder', null, 1, null]])
  })

  test('only the two most similar steps, and of equal ones the earlier', () => {
    // "tank" scores 1, and the other two 2 / 3 each; the sort is stable, so "tank paint" stays
    // ahead and "tank valve" falls out.
    const entries = [entry('tank paint', 'Fumes'), entry('tank valve', 'Burns'), entry('tank', 'Leaks')]
    expect(proposed([step('tank')], entries).map(([hazard]) => hazard)).toEqual(['Leaks', 'Fumes'])
  })

  test('nothing twice, nothing blank, and nothing for words that any step has', () => {
    // The first two have the same stems, so their similarity of 1 passes the 0.8 at which a hazard
    // counts as taken.
    const entries = [
      entry('Pouring slabs', 'Collapse of formwork'),
      entry('Pouring slabs', 'Formwork collapse'),
      entry('Pouring slabs', ' '),
      entry('تركيب وحدات', 'سقوط'),
    ]
    const steps = [step('Pouring slabs'), step('Installation of fixtures'), step('')]
    expect(proposed(steps, entries).map(([hazard]) => hazard)).toEqual(['Collapse of formwork'])
    expect(proposed(steps, [])).toEqual([])
  })
})
