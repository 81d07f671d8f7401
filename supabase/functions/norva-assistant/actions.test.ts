/*
 * Holds what the assistant may propose against the application itself, so that codes or pages
 * renamed there are noticed here, and then sends actionsIn a mix of usable and unusable proposals.
 */
import { expect, test } from 'vitest'
import { SIGNED_IN_PAGES } from '../../../src/app/signedInPages.ts'
import { INCIDENT_CLASSIFICATIONS } from '../../../src/hse/incidentRecords.ts'
import { PERMIT_TYPES } from '../../../src/work/permitTypes.ts'
import {
  OBSERVATION_CATEGORIES,
  OBSERVATION_SEVERITIES,
  OBSERVATION_TYPES,
} from '../../../src/registers/hseRegistersService.ts'
import { actionsIn, CODES, PAGES } from './actions.ts'

const sorted = (codes: readonly string[]) => codes.toSorted()

test('a model is told the codes and pages that the application has', () => {
  // Order does not matter, but a code that is missing or added on either side fails.
  expect(Object.fromEntries(Object.entries(CODES).map(([field, codes]) => [field, sorted(codes)]))).toEqual({
    observationType: sorted(OBSERVATION_TYPES),
    category: sorted(OBSERVATION_CATEGORIES),
    severity: sorted(OBSERVATION_SEVERITIES),
    permitType: sorted(PERMIT_TYPES),
    classification: sorted(INCIDENT_CLASSIFICATIONS),
  })
  // Only one direction: a page of the application need not be offered to the model.
  expect(Object.keys(PAGES).filter((path) => !Object.hasOwn(SIGNED_IN_PAGES, path))).toEqual([])
})

test('what a model proposes reaches a person only as far as it can be done', () => {
  // Only the description survives: "TERRIBLE" is no severity, and `ownerId` is no field of an
  // observation.
  const fields = { description: 'Oil on the stairs', severity: 'TERRIBLE', ownerId: '1' }
  expect(
    actionsIn([
      { type: 'create_observation', summary: 'Report it', fields },
      { type: 'delete_everything', fields },
      { type: 'navigate', fields: { path: 'https://elsewhere.example' } },
      { type: 'constructor', fields },
      null,
    ]),
  ).toEqual([
    { type: 'create_observation', summary: 'Report it', fields: { description: 'Oil on the stairs' } },
  ])
})
