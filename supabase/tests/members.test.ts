import { expect } from 'vitest'
import { test } from './demonstration.ts'

test('members see their own organisation and its people', async ({ as }) => {
  expect(await as('viewer').read('name from organizations')).toEqual([{ name: 'Nile Gate Construction' }])
  expect(await as('neighbour').read('email from users order by created_at')).toEqual([
    { email: 'owner@neighbour.example' },
    { email: 'employee@neighbour.example' },
  ])
})
