import { expect, test } from 'vitest'
import { gatherLines } from './lines.ts'
import { readParagraphs } from './paragraphs.ts'

/** A page on which each text begins at this place, in letters that are 5 wide and lines that are 12 high. */
const read = (...texts: [left: number, line: number, text: string][]) =>
  readParagraphs(
    gatherLines(
      texts.flatMap(([left, line, text]) =>
        Array.from(text, (letter, place) => {
          const start = left + place * 5
          return { text: letter, start, left: start, end: start + 5, height: 800 - line * 12, size: 10 }
        }),
      ),
    ),
  )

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
