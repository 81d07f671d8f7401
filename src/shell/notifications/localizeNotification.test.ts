/*
 * Checks the words a notification is shown with and the page it leads to. The helper show
 * localizes one notification and returns title and body as one string, which the tables compare
 * with whole sentences. The title and body sent along are the same each time, so 'Sent title' or
 * 'Sent body' in a result means that the localized text gave way to the sent one.
 */
import i18next from 'i18next'
import { expect, test } from 'vitest'
import { switchLanguage } from '@/core/translations'
import { localizeNotification, type Translate } from './localizeNotification'
import { routeForNotification } from './notificationRoutes'

const show = (type: string, data: Record<string, unknown>) => {
  // With null for the language, getFixedT follows the one in use at the moment, so the same helper
  // serves the Arabic test after the switch.
  const { title, body } = localizeNotification(
    { type, data, title: 'Sent title', body: 'Sent body' },
    i18next.getFixedT(null, 'shell') as unknown as Translate,
  )
  // Takes out the invisible marks for direction and joining, which would make two strings that
  // look alike unequal.
  return `${title} | ${body}`.replace(/[\u200e\u200f\u2060\u2068\u2069]/g, '')
}

// A reason is read part by part: in 'PTW-2 · NEW_HAZARD' the code becomes 'New hazard', the rest
// stays, and both follow the subject. Unknown values fall back by steps: 'D99' still gives the
// general title for inspections, while a wholly unknown type keeps the title and body as sent. An
// approvals count of 0 is a value and is printed, not treated as missing.
test.each<[string, Record<string, unknown>, string]>([
  ['NEW_TYPE', { subject: 'X' }, 'Sent title | Sent body'],
  ['EMERGENCY_REPORTED', {}, 'Emergency reported | Sent body'],
  [
    'ASSET_INSPECTION_DUE',
    { subject: 'Crane 4', noticeType: 'D7', dueDate: '2026-03-01' },
    'Inspection due within a week | Crane 4 - inspection due 2026-03-01.',
  ],
  ['ASSET_INSPECTION_DUE', { noticeType: 'D99' }, 'Inspection due | Sent body'],
  ['RECORD_SHARED', { recordType: 'TASK' }, 'A record was shared with you | Task'],
  [
    'DANGEROUS_DEFECT',
    { subject: 'Crane 4', defects: ['hook', 'rope'], assetStatus: 'BLOCKED' },
    'Dangerous defect on an asset | Crane 4 failed: hook؛ rope. Asset status: blocked from use.',
  ],
  [
    'PERMIT_ACTION_REQUIRED',
    { subject: 'PTW-1', requiredAction: 'AREA_REVIEW' },
    'A permit step is waiting for you | PTW-1: Area review',
  ],
  [
    'CONTRACTOR_DOCUMENT_EXPIRED',
    { subject: 'Delta', credential: 'PREQUALIFICATION', dueDate: '2026-03-01' },
    'Contractor document expired | Delta - Prequalification expired on 2026-03-01.',
  ],
  ['PERMIT_SUSPENDED', { subject: 'PTW-1' }, 'Stop work: permit suspended | PTW-1'],
  ['PERMIT_SUSPENDED', { subject: 'PTW-1', reason: 'gas' }, 'Stop work: permit suspended | PTW-1 · gas'],
  [
    'PERMIT_SUSPENDED',
    { subject: 'PTW-1', reason: 'PTW-2 · NEW_HAZARD' },
    'Stop work: permit suspended | PTW-1 · PTW-2 · New hazard',
  ],
  [
    'COMPETENCY_CHANGED',
    { subject: 'Adel', reason: 'Hot work · TRAINING_FAILED' },
    "A worker's competency changed | Adel · Hot work · Failed",
  ],
  [
    'PERMIT_SUSPENDED',
    { subject: 'PTW-1', reason: 'WORKER_NOT_COMPETENT · Ahmed Ali' },
    'Stop work: permit suspended | PTW-1 · Not allowed to do this work · Ahmed Ali',
  ],
  [
    'PERMIT_CLOSED',
    { subject: 'PTW-1', reason: 'HANDOVER_NOT_ACCEPTED' },
    'Permit closed | PTW-1 · Handover not accepted (closed for the day)',
  ],
  [
    'PERSON_DEACTIVATED_HANDOFF',
    { subject: 'Sara', approvals: 0, permits: 'PTW-1' },
    'A deactivated person still holds work | Sara: pending approvals 0, permit responsibilities PTW-1.',
  ],
  [
    'PERSON_DEACTIVATED_HANDOFF',
    { subject: 'Sara', approvals: 0, permits: '0', reason: 'EMERGENCY_PLAN · Hall 1' },
    'A deactivated person still holds work | Sara: pending approvals 0, permit responsibilities 0. Emergency plan · Hall 1',
  ],
])('%s with %j reads: %s', (type, data, shown) => {
  expect(show(type, data)).toBe(shown)
})

// The notice type picks the wording in Arabic too, here the title for something due today.
test('a reader of Arabic gets Arabic', async () => {
  await switchLanguage('ar')
  expect(
    show('CALIBRATION_DUE', { subject: 'مقياس الضغط', noticeType: 'DUE_TODAY', dueDate: '2026-03-01' }),
  ).toBe('معايرة مستحقة اليوم | مقياس الضغط - المعايرة مستحقة في 2026-03-01.')
  // The defects come in two languages, and an Arabic reader gets those of defectsAr instead of
  // 'Brake holds'.
  expect(
    show('DANGEROUS_DEFECT', {
      subject: 'رافعة 4',
      defects: ['Brake holds'],
      defectsAr: ['الفرامل تمسك'],
      assetStatus: 'BLOCKED',
    }),
  ).toContain('رافعة 4 - غير مطابق: الفرامل تمسك. حالة الأصل:')
  // The language belongs to the shared i18next instance, so it is set back for whatever runs
  // afterwards.
  await switchLanguage('en')
})

// The id goes into the path for tasks and into the query for permits, while incidents lead to the
// page alone. 'constructor' is a name that every plain object inherits: a bare lookup would find a
// function there, yet the answer has to be the dashboard, as for no type at all.
test.each([
  ['safety_tasks', '7', '/tasks/7'],
  ['safety_tasks', null, '/tasks'],
  ['safety_permits', '7', '/permits?focus=7'],
  ['safety_incidents', '7', '/incidents'],
  ['constructor', '7', '/dashboard'],
  [null, null, '/dashboard'],
])('a notification of %s %s opens %s', (relatedEntityType, relatedEntityId, path) => {
  expect(routeForNotification({ relatedEntityType, relatedEntityId })).toBe(path)
})
