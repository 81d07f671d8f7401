/*
 * Runs findRuleCandidates on whole sentences in English and Arabic, against the real parameter
 * list and its baselines. The table shortens each candidate to key, value and comparison, which
 * covers units, number formats and order. The last test compares one complete candidate, with its
 * quote, offset and keywords.
 */
import { expect, test } from 'vitest'
import { findRuleCandidates } from './ruleFinder'

/**
 * The order counts in the comparison: sentences first, then parameters in the order of their list,
 * then values as they stand in the sentence.
 */
const find = (text: string) =>
  findRuleCandidates(text).map(
    ({ parameterKey, value, comparison }) => `${parameterKey} ${value} ${comparison}`,
  )

// Values are expected in the parameter's own unit: 6 ft is 6 × 0.3048 = 1.8288, and 2 hrs are 120
// minutes. One number can serve several parameters, as 19.5% does for both oxygen limits. An empty
// array means no candidate: the points in "e.g." end sentences, so "Scaffold" and "2 m" fall into
// different ones.
test.each([
  ['Full body harness is required above 1.5 m.', ['fallProtectionTriggerM 1.5 STRICTER']],
  [
    'Fall protection from 6 ft (1.8 m) applies to all staff.',
    ['fallProtectionTriggerM 1.8288 SAME', 'fallProtectionTriggerM 1.8 STRICTER'],
  ],
  [
    'Oxygen must stay between 19.5% and 23.5%.',
    [
      'oxygenMinPercent 19.5 SAME',
      'oxygenMinPercent 23.5 STRICTER',
      'oxygenMaxPercent 19.5 STRICTER',
      'oxygenMaxPercent 23.5 SAME',
    ],
  ],
  ['Trenches deeper than 5 ft need shoring', ['protectiveSystemDepthM 1.524 LOOSER']],
  ['Spoil shall be kept 2 ft back', ['spoilSetbackMinM 0.6096 LOOSER']],
  ['Provide egress in trenches of 4 ft or more.', ['egressDepthTriggerM 1.2192 STRICTER']],
  ['يجب ارتداء حزام الأمان عند العمل على ارتفاع ١٫٥ م', ['fallProtectionTriggerM 1.5 STRICTER']],
  ['Fire watch for 1 hour after hot work. Keep 50 cm clear.', ['fireWatchAfterWorkMinutes 60 SAME']],
  [
    'A fire watch of 2 hrs; sling angle at least 45°',
    ['fireWatchAfterWorkMinutes 120 STRICTER', 'minSlingAngleDeg 45 STRICTER'],
  ],
  ['Ladder side rails extend above the landing by 1,2 m', ['ladderLandingExtensionM 1.2 STRICTER']],
  ['Fire watch: 30 minutes, 30 min or 0.5 hours', Array(3).fill('fireWatchAfterWorkMinutes 30 LOOSER')],
  ['A scaffold of 6 in', []],
  ['A scaffold of 6 in. or 6 inches', Array(1).fill('scaffoldFallProtectionTriggerM 0.1524 STRICTER')],
  ['Scaffold area of 10 m2, bay A10 m', Array(2).fill('scaffoldFallProtectionTriggerM 10 LOOSER')],
  ['Keep CO2 below 0.5 %', ['oxygenMinPercent 0.5 LOOSER', 'oxygenMaxPercent 0.5 STRICTER']],
  ['Scaffold, e.g. towers, above 2 m', []],
  ['Spoil heaps 1,500 mm away', ['spoilSetbackMinM 0.5 LOOSER']],
  ['A scaffold with 5 metal parts, 3 mètres', []],
  ['Silica stays below 0,5 µg / m³', ['silicaPelUgM3 0.5 STRICTER']],
  ['السيليكا ٢٥ ميكروجرام/م³ كحد أقصى', ['silicaPelUgM3 25 STRICTER']],
  [
    'السقـــالة أعلى من ۲ متراً أو ٣ أمتار',
    ['2 STRICTER', '3 STRICTER'].map((found) => `scaffoldFallProtectionTriggerM ${found}`),
  ],
])('%s', (text, expected) => {
  expect(find(text)).toEqual(expected)
})

// The offset counts in the normalised text, where a run of spaces has become one. "Scope." fills 0
// to 5 and the newline at 6 cannot begin a sentence, so the next starts at 7, on the space before
// "Use". Trimming the sentence does not move its offset.
test('a candidate quotes its sentence and says where it stands', () => {
  expect(findRuleCandidates('Scope.\n  Use a Safety  Harness above ٦ ft. End')).toEqual([
    {
      parameterKey: 'fallProtectionTriggerM',
      value: 1.8288,
      matchedText: '6 ft',
      sentence: 'Use a Safety Harness above 6 ft.',
      offset: 7,
      keywords: ['safety harness', 'harness'],
      comparison: 'SAME',
    },
  ])
})
