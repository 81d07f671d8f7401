/*
 * Checks which spellings, synonyms and translations a search finds, and that other searches in the
 * source use the same comparison.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { answerRequests, keepSession } from '@/testing/answering'
import { finder } from './finding'
import { translateText } from './translation/translateText'

// "cr0002" becomes the words "cr" and "0002"; before a number any signs or none may stand, so
// "CR-0002" matches.
test.each([
  ['CR-٠٠٠٢', 'Mobile crane CR-0002'],
  ['cr0002', 'CR-0002'],
  ['ونش 50', 'الونش ٥٠ طن'],
  ['هانى', 'هاني صبري'],
  ['سعيد عبدالعال', 'سعيد عبد العال'],
  ['لحام', 'لحّام'],
  ['اطفاء حرائق', 'دورة إطفاء الحرائق'],
  ['السقالة', 'سقاله الواجهة'],
  ['كـلارك', 'رافعة شوكية 3 طن'],
  ['ونش متحرك', 'رافعة متحركة'],
  ['cafe', 'Café'],
  ['café', 'Cafe'],
  ['(A', 'Berth (A)'],
  ['gloves bay 3', 'At bay 3: no gloves'],
  ['رافعه البوابه 2', 'رافعة دون رجل إشارة قرب البوابة ٢'],
  ['', 'anything'],
])('"%s" finds "%s"', (search, text) => {
  expect(finder(search)([text])).toBe(true)
})

// "pump 1" is one piece, so the 1 in "A-0001" does not count for it. "!" leaves no words, which
// must not mean that everything matches. Synonyms work one way only.
test.each([
  ['pump 1', ['Pump 2', 'A-0001']],
  ['pump valve', ['Pump 2', 'A-0001']],
  ['!', ['Pump']],
  ['رافعة', ['ونش']],
  ['x', []],
])('"%s" does not find %j', (search, texts) => {
  expect(finder(search)(texts)).toBe(false)
})

test('a record is found by the translation that is shown', async () => {
  keepSession('reader')
  const text = 'عامل تحت الحمل'
  answerRequests({
    '/functions/v1/translate-texts': { data: { translations: { [text]: 'A worker stood under the load' } } },
  })
  // Must come before `finder`, which takes the shown translations when it is made.
  await translateText(text, 'en')
  expect(finder('stood under')([text])).toBe(true)
})

test('every search but that of the help compares in this way', () => {
  const others = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(
    (file) => /\.tsx?$/.test(file) && /toLowerCase\(\)\.includes\(/.test(readFileSync(`src/${file}`, 'utf8')),
  )
  // This file does not list itself: its own pattern has backslashes between the letters sought.
  expect(others.toSorted()).toEqual(['assistant/help/helpSections.ts', 'core/finding.ts'])
})
