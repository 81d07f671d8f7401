import { type Caller, type Database, openDatabase } from '../local/postgres/database'
import { migrate, readMigrations } from '../local/postgres/migrations'
import { seed } from '../local/postgres/seed'
import { type Measure, usual } from './measure'

/** Records as they pile up over the years: most are done with, and one in a hundred waits for somebody. */
const addRecords = (count: number) => `
  create temp table author as select id, organization_id from users where email = 'employee@demo.example';

  insert into safety_tasks (organization_id, created_by, activity_key, title)
  select organization_id, id, 'EXCAVATION', 'Trench ' || number from author, generate_series(1, ${count}) number;

  insert into safety_record_events (organization_id, record_type, record_id, action, actor_user_id)
  select organization_id, 'TASK', id, 'UPDATED', created_by from safety_tasks;

  insert into safety_emergency_reports (organization_id, description, status, reported_by)
  select organization_id, 'Alarm ' || number, case when number % 100 = 0 then 'OPEN' else 'RESOLVED' end, id
  from author, generate_series(1, ${count}) number;

  insert into safety_requirements (organization_id, reference_type, title, issuing_organization, status)
  select organization_id, 'LAW', 'Law ' || number, 'Ministry', case when number % 100 = 0 then 'UNDER_REVIEW' else 'APPROVED_ACTIVE' end
  from author, generate_series(1, ${count}) number;

  -- A hosted project counts its rows by itself, now and then.
  analyze;
`

/** One who sees everything, one who wrote it, and one who sees next to nothing. */
const READERS = ['owner', 'employee', 'viewer']

/** What opening the dashboard asks. */
const FIGURES = `select get_norva_site_safety_dashboard(), get_norva_site_safety_dashboard_sections(),
  get_norva_site_safety_leading_indicators(30)`

async function callerOf({ postgres }: Database, reader: string): Promise<Caller> {
  const { rows } = await postgres.query<{ sub: string }>(
    'select auth_user_id as sub from users where email = $1',
    [`${reader}@demo.example`],
  )
  return { role: 'authenticated', claims: { role: 'authenticated', ...rows[0] } }
}

/** How long the figures take in an organisation with so many tasks, emergencies and references. */
async function timeWith(records: number) {
  const database = await openDatabase()
  await migrate(database, readMigrations('.'))
  await seed(database, '.', 'bench')
  await database.postgres.exec(addRecords(records))
  const callers = await Promise.all(READERS.map((reader) => callerOf(database, reader)))
  const times: number[] = []
  for (let round = 0; round < 60; round += 1) {
    const started = performance.now()
    for (const caller of callers) await database.as(caller, (transaction) => transaction.query(FIGURES))
    times.push((performance.now() - started) / callers.length)
  }
  await database.close()
  // The first rounds are slower, until the engine has made its code quick.
  return usual(times.slice(20))
}

/** Whether the dashboard stays quick as an organisation's records grow. */
export async function measureDashboardFigures(): Promise<Measure[]> {
  const few = await timeWith(100)
  const many = await timeWith(10_000)
  return [
    { what: "the dashboard's figures with 100 records", ...few, unit: 'ms' },
    { what: 'the same with 10,000', ...many, unit: 'ms' },
    { what: '10,000 records against 100', measured: many.measured / few.measured, unit: 'times', budget: 3 },
  ]
}
