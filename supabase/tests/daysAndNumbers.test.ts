import { expect } from 'vitest'
import { test } from './demonstration.ts'

test('an organisation’s day begins with its country’s, whatever the day is in UTC', async ({
  database,
  idOf,
  setClock,
}) => {
  setClock('2030-12-31T22:30:00Z')
  const { rows } = await database.postgres.query(
    `select private.today(organization_id)::text as today, current_date::text as utc from users where id = $1`,
    [await idOf('owner')],
  )
  expect(rows).toEqual([{ today: '2031-01-01', utc: '2030-12-31' }])
})

test('numbers follow each other, each series and organisation by itself, and a failure uses none up', async ({
  database,
  idOf,
}) => {
  const next = async (member: 'owner' | 'neighbour', series: string, run = database.postgres) => {
    const { rows } = await run.query<{ number: number }>(
      'select private.next_number(organization_id, $1) as number from users where id = $2',
      [series, await idOf(member)],
    )
    return rows[0]!.number
  }
  expect(await next('owner', 'TRIAL')).toBe(1)
  await database.postgres.exec('begin')
  expect(await next('owner', 'TRIAL')).toBe(2)
  await database.postgres.exec('rollback')
  expect(await next('owner', 'TRIAL')).toBe(2)
  expect(await next('owner', 'OTHER')).toBe(1)
  expect(await next('neighbour', 'TRIAL')).toBe(1)
})
