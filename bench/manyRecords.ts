import { type Caller, type Database, openDatabase } from '../local/postgres/database'
import { migrate, readMigrations } from '../local/postgres/migrations'
import { seed } from '../local/postgres/seed'
import { type Measure, usual } from './measure'

/** Records as they pile up over the years: most are done with, and one in a hundred waits for somebody. */
const addRecords = (count: number) => `
  create temp table author as select id, organization_id from users where email = 'employee@demo.example';

  insert into safety_tasks (organization_id, created_by, activity_key, title)
  select organization_id, id, 'EXCAVATION', 'Trench ' || number from author, generate_series(1, ${count}) number;

  insert into safety_evidence (organization_id, entity_type, entity_id, file_url, file_kind, captured_by)
  select organization_id, 'TASK', id, id || '.png', 'PHOTO', created_by from safety_tasks;

  insert into safety_emergency_reports (organization_id, description, status, reported_by)
  select organization_id, 'Alarm ' || number, case when number % 100 = 0 then 'OPEN' else 'RESOLVED' end, id
  from author, generate_series(1, ${count}) number;

  insert into safety_requirements (organization_id, reference_type, title, issuing_organization, status)
  select organization_id, 'LAW', 'Law ' || number, 'Ministry', case when number % 100 = 0 then 'UNDER_REVIEW' else 'APPROVED_ACTIVE' end
  from author, generate_series(1, ${count}) number;

  insert into safety_workers (organization_id, full_name, job_title)
  select organization_id, 'Worker ' || number, case when number % 2 = 0 then 'لحّام' else 'Crane operator' end
  from author, generate_series(1, ${count} / 5) number;

  insert into safety_worker_credentials (organization_id, worker_id, kind, name, issuer, issued_at, expires_at)
  select organization_id, id, 'TRAINING', 'Training ' || number, 'Institute', current_date - 100, current_date + 400
  from safety_workers, generate_series(1, 5) number;

  -- A hosted project counts its rows by itself, now and then.
  analyze;
`

/** Machines that were inspected every month. */
const addAssets = (count: number) => `
  insert into safety_equipment (organization_id, asset_type_id, name, asset_code)
  select author.organization_id, type.id, 'Crane ' || number, concat_ws('-', 'MC', ${count}, number)
  from author, safety_asset_types type, generate_series(1, ${count}) number where type.code = 'MOBILE_CRANE';

  insert into safety_equipment_inspections (
    organization_id, equipment_id, result, inspected_at, created_at, next_due_at, inspected_by
  )
  select asset.organization_id, asset.id, 'PASS', made_at, made_at, made_at::date + 30, author.id
  from safety_equipment asset, author, generate_series(0, 9) ago
  cross join lateral (select now() - (ago * 30 + 3) * interval '1 day' as made_at) made
  where asset.name like 'Crane %' and not exists (
    select from safety_equipment_inspections where equipment_id = asset.id
  );
  analyze;
`

/**
 * Permits as they pile up: most are finished, and each has a form of twenty answers, a crew of five, and its tools as somebody
 * typed them. One in ten is in the area of one person.
 */
const addPermits = (count: number) => `
  insert into safety_permits (
    organization_id, permit_type, status, description, area, requested_by, valid_from, valid_to, details
  )
  select
    organization_id, 'GENERAL', case when number % 25 = 0 then 'ACTIVE' else 'CLOSED' end, 'Trench ' || number,
    'Bay ' || number % 500, id, now() - interval '1 hour', now() + interval '9 hours',
    '{"toolsUsed": "Grinder 115 mm, drill"}'
  from author, generate_series(1, ${count}) number;

  insert into safety_permit_checks (organization_id, permit_id, position, section, text_en, text_ar, answer)
  select organization_id, id, position, 'PRECAUTION', 'The place of work is barriered', 'مكان العمل محاط بحواجز', 'YES'
  from safety_permits, generate_series(1, 20) position where description like 'Trench %';

  insert into safety_permit_workers (permit_id, worker_id)
  select permit.id, worker.id
  from (select id, row_number() over () as place from safety_permits where description like 'Trench %') permit
  join (select id, row_number() over () as place from safety_workers) worker on worker.place % 400 = permit.place % 400;

  insert into safety_permit_responsibilities (permit_id, role, user_id)
  select permit.id, 'AREA_OWNER', owner.id from safety_permits permit, users owner
  where owner.email = '${AREA_OWNER}@demo.example' and permit.description like 'Trench %0';

  insert into safety_isolation_plans (organization_id, title, area, points, created_by)
  select
    organization_id, 'Isolation ' || number, 'Bay ' || number,
    jsonb_build_array(jsonb_build_object('tag', 'V-' || number, 'isolationType', 'VALVE')), id
  from author, generate_series(1, ${count} / 25) number;
  analyze;
`

/** Sees the permits in which they have a part, which takes more to find out than what role somebody has. */
const AREA_OWNER = 'work.supervisor'

/** One who sees everything, one who wrote it, and one who sees next to nothing. */
const READERS = ['owner', 'employee', 'viewer']

/** What opening the dashboard asks, and what lists of files ask. */
const QUESTIONS = {
  figures: `select get_norva_site_safety_dashboard(), get_norva_site_safety_dashboard_sections(),
    get_norva_site_safety_leading_indicators(30)`,
  library: 'select list_norva_site_safety_library_files()',
  files: 'select count(*) from safety_evidence',
  workers: 'select list_norva_site_safety_workers()',
  assets: 'select list_norva_site_safety_assets()',
  permits: 'select list_norva_site_safety_permits()',
  permitPage: 'select list_norva_site_safety_permits(p_current => true)',
  isolations: 'select list_norva_site_safety_isolation_plans()',
}

async function callerOf({ postgres }: Database, reader: string): Promise<Caller> {
  const { rows } = await postgres.query<{ sub: string }>(
    'select auth_user_id as sub from users where email = $1',
    [`${reader}@demo.example`],
  )
  return { role: 'authenticated', claims: { role: 'authenticated', ...rows[0] } }
}

type Asked = [database: Database, callers: Caller[]]

/** How long a question takes its readers in each of these databases, asked in turns, so that a busy moment slows all of them. */
async function timesOf(asked: Asked[], question: string) {
  const times = asked.map((): number[] => [])
  for (let round = 0; round < 60; round += 1) {
    for (const [place, [database, callers]] of asked.entries()) {
      const started = performance.now()
      for (const caller of callers) await database.as(caller, (transaction) => transaction.query(question))
      times[place]!.push((performance.now() - started) / callers.length)
    }
  }
  // The first rounds are slower, until the engine has made its code quick.
  return times.map((each) => usual(each.slice(20)))
}

/** An organisation with so many tasks with a photograph, emergencies and references. */
async function openWith(records: number): Promise<Asked> {
  const database = await openDatabase()
  await migrate(database, readMigrations('.', 'schemas'))
  await seed(database, '.', 'bench')
  await database.postgres.exec(addRecords(records))
  await database.postgres.exec(addAssets(records / 10))
  return [database, await Promise.all(READERS.map((reader) => callerOf(database, reader)))]
}

/**
 * Whether the dashboard and the lists stay quick as an organisation's records grow. What they may take is a multiple of what the
 * dashboard takes with few records in the same run, so that a slower machine says the same.
 */
export async function measureManyRecords(): Promise<Measure[]> {
  const [small, large] = [await openWith(100), await openWith(10_000)]
  const [few, figures] = await timesOf([small, large], QUESTIONS.figures)
  const [database] = large
  const timeOf = async (question: string, asked = large) => (await timesOf([asked], question))[0]!
  const library = await timeOf(QUESTIONS.library)
  const files = await timeOf(QUESTIONS.files)
  const workers = await timeOf(QUESTIONS.workers)
  await database.postgres.exec(addAssets(4000))
  const assets = await timeOf(QUESTIONS.assets)
  const assetFigures = await timeOf(QUESTIONS.figures)
  await database.postgres.exec(addPermits(5000))
  const permits = await timeOf(QUESTIONS.permits)
  const areaOwner: Asked = [database, [await callerOf(database, AREA_OWNER)]]
  const permitPage = await timeOf(QUESTIONS.permitPage, areaOwner)
  const isolations = await timeOf(QUESTIONS.isolations, areaOwner)
  await Promise.all([small, large].map(([each]) => each.close()))

  const cause = 'who sees a record is asked once per query, never once per row'
  const times = (multiple: number) => multiple * few!.measured
  return [
    { what: "the dashboard's figures with 100 records", ...few!, unit: 'ms' },
    { what: 'the same with 10,000', ...figures!, unit: 'ms', budget: times(4.5) },
    {
      what: 'finding the files among 10,000 that one may see',
      ...files,
      unit: 'ms',
      budget: times(1),
      cause,
    },
    {
      what: 'listing 2,000 workers with 10,000 certificates',
      ...workers,
      unit: 'ms',
      budget: times(7),
    },
    {
      what: 'listing 5,000 assets with 50,000 inspections',
      ...assets,
      unit: 'ms',
      budget: times(5),
    },
    { what: 'listing 5,000 permits, 200 of them live', ...permits, unit: 'ms', budget: times(11) },
    { what: 'opening the 500 that an area owner sees', ...permitPage, unit: 'ms', budget: times(20) },
    {
      what: 'listing 200 isolations beside them for an area owner',
      ...isolations,
      unit: 'ms',
      budget: times(2),
      cause,
    },
    { what: "the dashboard's figures beside them", ...assetFigures, unit: 'ms', budget: times(11) },
    { what: 'listing them all in the library', ...library, unit: 'ms', budget: times(6), cause },
  ]
}
