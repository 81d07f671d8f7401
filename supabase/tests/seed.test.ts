import { inspect } from 'node:util'
import { expect } from 'vitest'
import { runAsOwner } from '../../local/postgres/migrations.ts'
import { test } from './demonstration.ts'

test.for([
  [
    'work that began before its controls were checked',
    `safety_permits permit join safety_control_verifications on permit_id = permit.id
     where verified_at > effective_start`,
  ],
  [
    'assessment that was approved on another day than its own',
    `safety_risk_assessments where approved_at::date <> created_at::date`,
  ],
  [
    'document that counts and that nobody has approved',
    `safety_requirements where organization_id is not null and status = 'APPROVED_ACTIVE' and approved_at is null`,
  ],
  [
    'action that was done before it was open',
    `safety_record_events where record_type = 'CORRECTIVE_ACTION' and action = 'CREATED' and to_status <> 'OPEN'`,
  ],
] as const)('the demonstration shows no %s', async ([, rows], { database }) => {
  expect((await database.postgres.query(`select 1 from ${rows}`)).rows).toEqual([])
})

test('a file that fails says why, and not all that it holds', async ({ database }) => {
  const refusal = await runAsOwner(database, 'seed.sql', '-- A long file.\n select 1 / 0').catch(inspect)
  expect(refusal).toContain('seed.sql: division by zero')
  expect(refusal).not.toContain('A long file.')
})
