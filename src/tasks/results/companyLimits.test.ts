/*
 * Checks the two ways a company's own limits reach the reader: as a list naming each limit with
 * its document, and as figures that replace the law's inside a sentence.
 */
import i18next from 'i18next'
import { expect, test } from 'vitest'
import { companyLimitsText, withCompanyLimits } from './companyLimits'

/**
 * Governed by 'BASELINE', so it must be filtered out.
 */
const LAW = { key: 'maxFreeFallM', baseline: 1.8288, effective: 1.8288, governedBy: 'BASELINE' }
const OWN = {
  key: 'fallProtectionTriggerM',
  baseline: 1.8288,
  effective: 1.5,
  governedBy: 'POLICY',
  referenceTitle: 'Work at height rules',
  clause: '4.2',
}
/**
 * No parameter has this key, so the key serves as the name and no unit is shown. The null title
 * leaves the double space in the expected text.
 */
const UNKNOWN = { ...OWN, key: 'newLimit', effective: 2, referenceTitle: null, clause: null }

test('the limits of the organisation are named with their document, those of the law are not', () => {
  const t = i18next.getFixedT('en', ['tasks', 'taskResults'])
  const own =
    'Fall protection required from this height above a lower level: 1.5 m - Work at height rules §4.2 (Law / standard: 1.8288 m)'
  expect(companyLimitsText([LAW, OWN], t, 'en')).toBe(own)
  expect(companyLimitsText([OWN, UNKNOWN], t, 'en')).toBe(`${own} · newLimit: 2 -  (Law / standard: 1.8288)`)
  // Snapshots that are not arrays must give empty text and not throw.
  for (const nothing of [[LAW], [], null, undefined, 'text'])
    expect(companyLimitsText(nothing, t, 'en')).toBe('')
})

test.each([
  ['en', 'the 9 m/Table A measures'],
  ['ar', 'مسافة 9 م أو الجدول A'],
])(
  'measures near a power line begin where the company has work planned, also in %s',
  (language, measures) => {
    const own = { ...OWN, key: 'powerLinePlanningTriggerM', effective: 9 }
    // The law's sentence says 20 feet; the company's 9 replaces both figure and unit, with the
    // metre sign of the sentence's script.
    const law = i18next.getFixedT(language, 'taskResults')('plWithinTrigger', { feet: 20 })
    expect(withCompanyLimits(law, [own])).toContain(measures)
  },
)
