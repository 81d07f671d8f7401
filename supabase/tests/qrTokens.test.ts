import { expect } from 'vitest'
import { test } from './demonstration.ts'
import type { Person } from './person.ts'

interface Issued {
  qrAssetId: string
  token: string
}

const ISSUE = 'issue_norva_site_safety_qr_token'
const RESOLVE = 'resolve_norva_site_safety_qr_token'
const REPLACE = 'replace_norva_site_safety_qr_token'
const REVOKE = 'revoke_norva_site_safety_qr_token'

async function addTask(person: Person) {
  const { taskId } = await person.call<{ taskId: string }>('create_norva_site_safety_task', {
    p_activity_key: 'EXCAVATION',
    p_title: 'Trench',
  })
  return { p_entity_type: 'TASK', p_entity_id: taskId }
}

test('a record keeps its code, and only a replacement ends the labels that carry it', async ({ as }) => {
  const task = await addTask(as('employee'))
  expect(await as('employee').call('get_norva_site_safety_active_qr', task)).toBeNull()
  const first = await as('employee').call<Issued>(ISSUE, task)
  expect(first.token).toMatch(/^[0-9a-f]{32}$/)
  expect(await as('owner').call(ISSUE, task)).toEqual(first)
  expect(await as('owner').call(RESOLVE, { p_token: first.token })).toEqual({
    entityType: 'TASK',
    entityId: task.p_entity_id,
  })

  const ending = { p_qr_asset_id: first.qrAssetId, p_reason: 'Label copied' }
  expect(await as('employee').refusal(REPLACE, { ...ending, p_reason: '\u200f ' })).toBe(
    'A REASON IS REQUIRED',
  )
  const second = await as('employee').call<Issued>(REPLACE, ending)
  expect(second.token).not.toBe(first.token)
  expect(await as('employee').call('get_norva_site_safety_active_qr', task)).toEqual(second)
  expect(await as('employee').refusal(RESOLVE, { p_token: first.token })).toBe('QR CODE HAS BEEN REVOKED')
  expect(await as('employee').refusal(REVOKE, ending)).toBe(
    'ACTIVE QR CREDENTIAL NOT FOUND IN THIS ORGANIZATION',
  )
  await as('employee').call(REVOKE, { ...ending, p_qr_asset_id: second.qrAssetId })
  expect(await as('employee').call('get_norva_site_safety_active_qr', task)).toBeNull()
})

test('a code tells nothing to whoever may not see its record', async ({ as }) => {
  const task = await addTask(as('employee'))
  const { token, qrAssetId } = await as('employee').call<Issued>(ISSUE, task)
  for (const stranger of ['neighbour', 'admin'] as const) {
    expect(await as(stranger).refusal(RESOLVE, { p_token: token })).toBe(
      'QR CODE NOT FOUND OR NOT ACCESSIBLE TO YOUR ORGANIZATION',
    )
    expect(await as(stranger).refusal(ISSUE, task)).toBe('RECORD NOT FOUND IN THIS ORGANIZATION')
    expect(await as(stranger).refusal(REVOKE, { p_qr_asset_id: qrAssetId, p_reason: 'Mine' })).toMatch(
      /NOT FOUND/,
    )
  }
  expect(await as('viewer').refusal(REVOKE, { p_qr_asset_id: qrAssetId, p_reason: 'Mine' })).toBe(
    'VIEWERS HAVE READ-ONLY ACCESS',
  )
})
