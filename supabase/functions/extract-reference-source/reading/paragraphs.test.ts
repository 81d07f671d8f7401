/*
 * Lays letters out on made-up pages and checks which lines come out as one paragraph or one table
 * row. `lay` makes letters of the texts and gathers them into lines, which `openPage` and
 * `writePage` turn into text. `read` does this for a single page, `readTwo` for two that are told
 * of each other.
 */
import { expect, test } from 'vitest'
import { gatherLines } from './lines.ts'
import { openPage, writePage } from './pages.ts'

type Text = [left: number, line: number, text: string]

/** Each text begins at this place of a page, in letters that are 5 wide and lines that are 12 high. */
const lay = (texts: Text[]) =>
  gatherLines(
    texts.flatMap(([left, line, text]) =>
      Array.from(text, (letter, place) => {
        // At size 10 a line of up to 28 letters (140 points) counts as narrow and is never
        // continued. Lines two apart stand 24 points from each other, past the limit of 23, and so
        // begin a new block.
        const start = left + place * 5
        return { text: letter, start, left: start, end: start + 5, height: 800 - line * 12, size: 10 }
      }),
    ),
  )

const read = (...texts: Text[]) => writePage(openPage(lay(texts)))

// The title ends at 365, the left column at 145. Measured by the title, its lines would seem to
// stop 220 points early and none would be joined.
test('a column beside another one is read down to its end, although a title is wider', () => {
  const title = 'Rules for everybody who works on the sites of this company or visits them'
  expect(
    read(
      [0, 0, title],
      [0, 3, 'Wear a harness and clip on as'],
      [0, 4, 'soon as you can fall from 1.8'],
      [0, 5, 'm or more.'],
      ...Array.from({ length: 12 }, (_, line): [number, number, string] => [0, 7 + line, 'Stay safe.']),
      [200, 3, 'Keep the spoil heap and every'],
      [200, 4, 'machine 2 m back.'],
    ).split('\n'),
  ).toEqual([
    title,
    'Wear a harness and clip on as soon as you can fall from 1.8 m or more.',
    ...Array(12).fill('Stay safe.'),
    'Keep the spoil heap and every machine 2 m back.',
    '',
  ])
})

// The second row shares its middle, not its top: three lines at 5 to 7, one at 6, two at 5.5 and
// 6.5.
test('a limit stays beside its name when the cells of a table have several lines', () => {
  expect(
    read(
      [0, 0, 'These are the limits that apply:'],
      [0, 2, 'Distance between oxygen'],
      [0, 3, 'and fuel gas cylinders'],
      [150, 2, '7 m'],
      [0, 5, 'Fire watch after'],
      [0, 6, 'the end of all'],
      [0, 7, 'hot work'],
      [150, 6, '90 min'],
      [200, 5.5, 'Then again'],
      [200, 6.5, 'after 3 h'],
    ).split('\n'),
  ).toEqual([
    'These are the limits that apply:',
    'Distance between oxygen and fuel gas cylinders\t7 m',
    'Fire watch after the end of all hot work\t90 min\tThen again after 3 h',
    '',
  ])
})

// Both `m.` and `b.` look like an entry's letter and follow a digit, but only `m.` is a unit.
test('a unit on the next line belongs to its number, and the letter of an entry does not', () => {
  expect(
    read(
      [0, 0, 'Everybody wears a harness from a height of 1.5'],
      [0, 1, 'm. Guardrails come first, as described in part 4'],
      [0, 2, 'b. Nobody works at height alone'],
    ).split('\n'),
  ).toEqual([
    'Everybody wears a harness from a height of 1.5 m. Guardrails come first, as described in part 4',
    'b. Nobody works at height alone',
    '',
  ])
})

/** What stands on every page. */
const paper = (page: number): Text[] => [
  [0, 0, 'HSE policy'],
  [0, 60, `Page ${page} of 2`],
]

const row = (line: number, ...cells: string[]) => cells.map((cell, place): Text => [place * 150, line, cell])

/**
 * The first page is written only once the second is open, since a sentence it ends with may need
 * words from there.
 */
const readTwo = (first: Text[], second: Text[]) => {
  const begun = openPage(lay([...paper(1), ...first]))
  const rest = openPage(lay([...paper(2), ...second]), begun)
  return (writePage(begun, undefined, rest) + writePage(rest, begun)).split('\n').filter(Boolean)
}

test('a sentence goes on on the next page, past the foot of one and the head of the other', () => {
  expect(
    readTwo([[0, 50, 'Nobody works without a harness at more than']], [[0, 4, '1.5 m above a lower level.']]),
  ).toEqual([
    'HSE policy',
    'Page 1 of 2',
    'Nobody works without a harness at more than 1.5 m above a lower level.',
    'HSE policy',
    'Page 2 of 2',
  ])
})

// Page two has no header row, so the names and their unit must come from page one.
test('the values of a table keep the names of their columns on the next page', () => {
  expect(
    readTwo(
      [...row(48, 'Subject', 'Law (m)', 'Company (m)'), ...row(50, 'Free fall', '1.8', '1.2')],
      row(4, 'Ladder', '0.9', '1'),
    ),
  ).toContain('Ladder\tLaw: 0.9 m\tCompany: 1 m')
})
