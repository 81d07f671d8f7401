/*
 * Writes small tables as text, reads them with readTable and compares the last line, where the
 * names and units from the rows above must have arrived beside the values.
 */
import { expect, test } from 'vitest'
import { readTable } from './tables.ts'

/**
 * Each cell is one column wide, so cells in the same place overlap. " | law" begins with an empty
 * cell, which puts "law" under the second name.
 */
const rows = (...lines: string[]) =>
  lines.map((line) => line.split(' | ').map((text, start) => ({ text, start, end: start + 1 })))

test.each([
  [
    'two values',
    ['Subject | Law | Company', 'Max. free fall | 1.8 m | 1.2 m'],
    'Max free fall | Law: 1.8 m | Company: 1.2 m',
  ],
  [
    'units in the names',
    ['Subject | Law [m] | Our limit (m)', 'Free fall | 1.8 | 1.2'],
    'Free fall | Law: 1.8 m | Our limit: 1.2 m',
  ],
  [
    'units in a column',
    ['Subject | Unit | Law | Company', 'Oxygen | % | 19.5 | 20'],
    'Oxygen | % | Law: 19.5 % | Company: 20 %',
  ],
  [
    'units beside the subject',
    ['Subject | Law | Company', 'Free fall (m) | 1.8 | 1.2'],
    'Free fall (m) | Law: 1.8 m | Company: 1.2 m',
  ],
  [
    'names in two rows',
    ['Subject | Limit | Limit', ' | law | company', 'Free fall | 1.8 m | 1.2 m'],
    'Free fall | Limit law: 1.8 m | Limit company: 1.2 m',
  ],
  ['one value', ['Subject | Limit (m)', 'Free fall | 1.2'], 'Free fall | Limit: 1.2 m'],
  ['no names', ['Approved by | Hala Mansour', 'In force', 'Free fall | 1.2 m'], 'Free fall | 1.2 m'],
  ['no names, but values', ['Free fall | 1.8 m | 1.2 m', 'Ladder | 0.9 m | 1 m'], 'Ladder | 0.9 m | 1 m'],
])('a table with %s', (_, lines, last) => {
  // Tabs stand between the cells that readTable writes.
  expect(readTable(rows(...lines)).lines.at(-1)).toBe(last.replaceAll(' | ', '\t'))
})
