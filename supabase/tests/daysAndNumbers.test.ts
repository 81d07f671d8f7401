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

test('a record’s number gets another digit when its digits are used up', async ({
  as,
  database: { postgres },
  idOf,
  setClock,
}) => {
  setClock('2031-01-01T08:00:00Z')
  await postgres.query(
    `insert into private.number_series
     select organization_id, unnest('{PERMIT, CONTRACTOR, LIFT PLAN, MOC 2031}'::text[]), 99999 from users where id = $1
     on conflict (organization_id, series) do update set last_number = excluded.last_number`,
    [await idOf('owner')],
  )
  const p_fields = {
    name: 'Delta',
    title: 'Pump',
    description: 'Paint',
    permitType: 'GENERAL',
    area: 'Gate 2',
    validFrom: '2031-01-01T09:00:00Z',
    validTo: '2031-01-01T12:00:00Z',
  }
  for (const [number, column, name, args] of [
    ['PTW-100000', 'permit_number from safety_permits', 'create_norva_site_safety_permit', {}],
    ['CON-100000', 'contractor_number from contractors', 'save_norva_site_safety_contractor', { p_id: null }],
    ['LP-100000', 'plan_number from safety_lift_plans', 'save_norva_site_safety_lift_plan', { p_id: null }],
    ['MOC-2031-100000', 'moc_number from safety_moc', 'save_norva_site_safety_moc', { p_id: null }],
  ] as const) {
    const made = await as('owner').call<object>(name, { ...args, p_fields })
    const { rows } = await postgres.query(`select ${column} where id = $1`, Object.values(made))
    expect(Object.values(rows[0]!)).toEqual([number])
  }
})
