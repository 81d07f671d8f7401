import { expect, test } from 'vitest'
import { compare, dayIn, type Extracted } from './comparison.ts'

const REGISTER = {
  contractor: 'Delta Scaffolding Co.',
  referenceNumber: 'INS-2026/114',
  issueDate: '2026-01-01',
  expiryDate: '2026-12-31',
  today: '2026-06-15',
}

const DOCUMENT = {
  holderName: 'DELTA SCAFFOLDING AND FORMWORK LLC / دلتا للسقالات',
  referenceNumber: 'ins 2026 114',
  issueDate: '2026-01-01',
  expiryDate: '2026-12-31',
}

test.each<[Extracted, string[]]>([
  [{}, []],
  [{ expiryDate: undefined }, ['EXPIRY_NOT_FOUND']],
  [{ expiryDate: 'end of the works' }, ['EXPIRY_UNREADABLE']],
  [{ expiryDate: '2026-02-30' }, ['EXPIRY_UNREADABLE']],
  [{ expiryDate: '2026-06-14' }, ['EXPIRY_MISMATCH', 'DOCUMENT_EXPIRED']],
  [{ issueDate: '1447' }, ['ISSUE_UNREADABLE']],
  [{ issueDate: '2027-01-01' }, ['ISSUE_AFTER_EXPIRY', 'ISSUE_MISMATCH']],
  [{ referenceNumber: 'INS-2026/115' }, ['REFERENCE_MISMATCH']],
  [{ holderName: undefined }, ['HOLDER_NOT_FOUND']],
  [{ holderName: 'Delta Cranes' }, ['HOLDER_MISMATCH']],
])('a document with %o is found to have %o', (changes, rules) => {
  expect(compare({ ...DOCUMENT, ...changes }, REGISTER).map(({ rule }) => rule)).toEqual(rules)
})

test('an expiry that the register lacks is a difference, other gaps are none', () => {
  const register = { ...REGISTER, referenceNumber: null, issueDate: null, expiryDate: null }
  expect(compare(DOCUMENT, register)).toEqual([
    { rule: 'EXPIRY_MISMATCH', document: '2026-12-31', registered: null },
  ])
})

test('dates are read with the day first, in either digits', () => {
  expect(['3/11/2026', '٠٣-١١-٢٠٢٦', '2026-11-03', 'soon'].map(dayIn)).toEqual([
    '2026-11-03',
    '2026-11-03',
    '2026-11-03',
    'soon',
  ])
})
