/*
 * Checks the way from stored method statement to form and back to saved fields, and the work types
 * derived from step activities. Stored values are deliberately ragged, with numbers, nulls, bare
 * strings and blank rows mixed in.
 */
import { expect, test } from 'vitest'
import type { MethodStatement } from '../methodStatementRecords'
import { toMethodStatementFields, toMethodStatementForm } from './methodStatementForm'
import { suggestWorkTypes } from './workTypes'

const formOf = (stored: object) => toMethodStatementForm(stored as MethodStatement)

test('a form holds whatever is stored, and saves what somebody wrote', () => {
  // The cast in formOf lets shapes through that the record type would not allow.
  const form = formOf({
    contractorData: { name: ' Delta ', phone: 20100 },
    workTeam: ['Ali', { name: ' ', job: 'Welder' }],
    equipmentPpe: ['', '  ', { name: 'Crane ' }],
    formDetails: {
      workTypes: ['HOT', 'DIVING', 'COLD'],
      emergencyContacts: [{ phone: '123' }, null, { name: ' ' }],
    },
  })
  // DIVING is not a known work type and is dropped. The empty equipment entry goes at reading,
  // while the two spaces stay until saving.
  expect(form).toMatchObject({ workTypes: ['HOT', 'COLD'], equipment: ['  ', 'Crane '], startDate: '' })
  // The welder has a blank name and is dropped despite the job; a contact stays if it has a name
  // or a phone.
  expect(toMethodStatementFields(form)).toMatchObject({
    contractorData: { name: 'Delta', responsible: '', phone: '20100' },
    workTeam: [{ name: 'Ali', job: '' }],
    equipmentPpe: ['Crane'],
    formDetails: { startDate: null, emergencyContacts: [{ name: '', phone: '123' }] },
  })
})

test.each([[[]], ['text'], [null]])('details stored as %j are an empty form', (formDetails) => {
  expect(formOf({ formDetails })).toEqual(formOf({}))
})

test('the activities of the steps imply work types, each once and in the form’s order', () => {
  const steps = [
    { activityKeys: ['STEEL_ERECTION' as const] },
    { activityKeys: ['SCAFFOLDING' as const, 'NOISE' as const] },
  ]
  expect(suggestWorkTypes(steps)).toEqual(['HEIGHT', 'LIFTING'])
})
