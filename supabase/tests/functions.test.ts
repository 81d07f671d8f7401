import { expect } from 'vitest'
import type { Caller, Database } from '../../local/postgres/database.ts'
import { type Arguments, idsIn, tryCall } from './calling.ts'
import { test } from './demonstration.ts'
import { functionsOf, type Known, withNothing } from './knownFunctions.ts'

// These read the database's own catalogue, so that no later function escapes them.

/** Functions that answer without a session, each with the reason. */
const OPEN_TO_ANYONE = [
  // The form that a code on site leads to, for whoever has no account.
  'get_norva_site_safety_report_link',
  'get_norva_site_safety_report_status',
  'submit_norva_site_safety_worker_report',
]

/** Functions that answer an account without an organisation, each with the reason. */
const OPEN_TO_ACCOUNTS = [
  ...OPEN_TO_ANYONE,
  // Tells an account whether it belongs to a contractor's portal.
  'whoami_norva_site_safety_portal',
]

const PERMISSION_DENIED = /^permission denied for function/

test('functions refuse whoever is not signed in', async ({ database, as }) => {
  const answering = []
  for (const known of await functionsOf(database)) {
    const refusal = await as('nobody').refusal(known.name, withNothing(known))
    if (!PERMISSION_DENIED.test(refusal)) answering.push(known.name)
  }
  expect(answering).toEqual(OPEN_TO_ANYONE)
})

test('functions ask first who is calling, and refuse whoever was just deactivated', async ({
  database,
  as,
}) => {
  await database.postgres.exec(`update users set status = 'suspended' where email = 'employee@demo.example'`)
  for (const position of ['unknown', 'employee'] as const) {
    const answering = []
    for (const known of await functionsOf(database)) {
      const refusal = await as(position).refusal(known.name, withNothing(known))
      const isRefused = PERMISSION_DENIED.test(refusal) || refusal === 'NOT AUTHENTICATED OR NO ORGANIZATION'
      if (!isRefused) answering.push(known.name)
    }
    expect(answering, position).toEqual(OPEN_TO_ACCOUNTS)
  }
})

/** What a call may carry besides records. */
const SAMPLES: Record<string, unknown> = {
  text: 'text',
  'text[]': [],
  json: {},
  jsonb: {},
  integer: 1,
  numeric: 1,
  boolean: true,
  date: '2030-01-01',
  'timestamp with time zone': '2030-01-01',
}

/** Texts that say which kind of record is meant. */
const KINDS: Record<string, unknown> = { p_type: 'TASK', p_record_type: 'TASK', p_entity_type: 'TASK' }

/** One record of the demonstration from each table that has any, by the table's name. */
async function findRecords({ postgres }: Database): Promise<Record<string, string>> {
  const { rows: tables } = await postgres.query<{ name: string }>(
    `select table_name as name from information_schema.columns
     where table_schema = 'public' and column_name = 'organization_id'
     intersect
     select table_name from information_schema.columns where table_schema = 'public' and column_name = 'id'`,
  )
  const records: Record<string, string> = {}
  for (const { name } of tables) {
    const { rows } = await postgres.query<{ id: string }>(
      `select id from ${name} where organization_id = (
         select organization_id from users where email = 'owner@demo.example'
       ) limit 1`,
    )
    if (rows[0]) records[name] = rows[0].id
  }
  return records
}

/** Calls that name records: those that an argument speaks of, such as `p_site_id`, or else each in turn. */
function callsNaming({ takes }: Known, records: Record<string, string>): Arguments[] {
  const tables = Object.keys(records)
  const naming = (argument: string) =>
    tables.find((table) => table.includes(argument.replace(/^p_|_id$/g, '')))
  const given = Object.entries(takes)
  const isVague = given.some(([argument, type]) => type === 'uuid' && !naming(argument))
  return (isVague ? tables : tables.slice(0, 1)).map((table) =>
    Object.fromEntries(
      given.map(([argument, type]) => [
        argument,
        type === 'uuid' ? records[naming(argument) ?? table] : (KINDS[argument] ?? SAMPLES[type] ?? null),
      ]),
    ),
  )
}

/** The functions that let this caller change one of these records, or show it. */
async function findTrespassing(database: Database, caller: Caller, records: Record<string, string>) {
  const theirs = new Set(Object.values(records))
  const trespassing = new Set()
  for (const known of await functionsOf(database)) {
    for (const args of callsNaming(known, records)) {
      const { writes, answer } = await tryCall(database, caller, known.name, args)
      const changes = writes > 0 && idsIn(args).length > 0
      if (changes || idsIn(answer).some((id) => theirs.has(id))) trespassing.add(known.name)
    }
  }
  return [...trespassing]
}

test('functions neither change nor show anything of another organisation', async ({ database, callers }) => {
  const records = await findRecords(database)
  expect(await findTrespassing(database, callers.known.neighbour, records)).toEqual([])
})

test("functions neither change nor show a colleague's private task", async ({ database, callers }) => {
  const { rows } = await database.postgres.query<Record<string, string>>(
    `with evidence as (
       insert into safety_evidence (organization_id, entity_type, entity_id, file_url, file_kind)
       select organization_id, 'TASK', id, 'https://plan.example', 'LINK' from safety_tasks returning id, entity_id
     )
     select task.id as safety_tasks, evidence.id as safety_evidence, calculation.id as safety_calculations,
       requirement.id as safety_task_requirements
     from safety_tasks task
     join evidence on entity_id = task.id
     join safety_calculations calculation on calculation.task_id = task.id
     join safety_task_requirements requirement on requirement.task_id = task.id limit 1`,
  )
  expect(await findTrespassing(database, callers.known.admin, rows[0]!)).toEqual([])
})

test('functions with our rights say where they look for tables', async ({ database }) => {
  const { rows } = await database.postgres.query(
    `select oid::regprocedure::text from pg_proc
     where pronamespace in ('public'::regnamespace, 'private'::regnamespace) and prosecdef
       and not coalesce(array_to_string(proconfig, ' ') like '%search_path=%', false)`,
  )
  expect(rows).toEqual([])
})

/** What no function may contain, with what it does instead. */
const WRONG = {
  'asks for the day in UTC: use private.today': /\bcurrent_date\b|\bnow\(\)::date\b/,
  // A hosted project refuses it, and a forgotten condition would change everybody's rows.
  'changes rows without saying which':
    /\b(update\s+(?!set\b)\S+\s+(\w+\s+)?set|delete\s+from)\b(?![^;]*\bwhere\b)/,
  // Two people who stop work, one above and one below, would wait for each other.
  'locks out whoever writes under a permit: lock it `for no key update`':
    /\bfrom safety_permits\b[^;]*\bfor update\b/,
}

test('no function reads the day, changes rows or locks permits carelessly', async ({ database }) => {
  const { rows } = await database.postgres.query<{ name: string; text: string }>(
    `select proname as name, lower(regexp_replace(prosrc, '--[^\\n]*', '', 'g')) as text from pg_proc
     where pronamespace in ('public'::regnamespace, 'private'::regnamespace) order by name`,
  )
  const careless = Object.entries(WRONG).flatMap(([fault, pattern]) =>
    rows.filter(({ text }) => pattern.test(text)).map(({ name }) => `${name} ${fault}`),
  )
  expect(careless).toEqual([])
})

const CHANGE = /\b(?:update\s+(?!set\b)[\w.%]+(?:\s+\w+)?\s+set|delete\s+from)\b/i

/** The statements of a function that would change every row of a table. */
const changingAllRows = (text: string) =>
  text
    .replaceAll(/--.*/g, '')
    .split(';')
    .flatMap((statement) => statement.split(new RegExp(`(?=${CHANGE.source})`, 'i')))
    .filter((part) => CHANGE.test(part) && !/\bwhere\b/i.test(part))

test('functions say which rows they change, as a hosted project asks of them', async ({ database }) => {
  const { rows } = await database.postgres.query<{ name: string; text: string }>(
    `select proname as name, coalesce(prosrc, '') as text from pg_proc
     where pronamespace in ('public'::regnamespace, 'private'::regnamespace)`,
  )
  expect(changingAllRows('with gone as (delete from a returning *) update b set c = 1 where d')).toHaveLength(
    1,
  )
  const found = rows.flatMap(({ name, text }) => changingAllRows(text).map((part) => `${name}: ${part}`))
  expect(found).toEqual([])
})

test('what pages ask again and again keeps its plan', async ({ as, database: { postgres } }) => {
  const { rows: permits } = await postgres.query<{ id: string }>('select id from safety_permits limit 1')
  await postgres.exec(`set track_functions = 'all'`)
  for (const person of ['owner', 'employee'] as const) {
    await as(person).call('get_norva_site_safety_dashboard')
    await as(person).call('get_norva_site_safety_dashboard_sections')
    await as(person).call('get_norva_site_safety_leading_indicators', { p_days: 30 })
    await as(person).call('list_norva_site_safety_permits', { p_current: true })
    await as(person).call('list_norva_site_safety_permits', { p_permit_id: permits[0]!.id })
    await as(person).read('* from safety_tasks')
  }
  await postgres.exec(`reset track_functions; select pg_stat_force_next_flush()`)
  // PostgreSQL plans these anew at each call. Others in SQL become part of the query that calls them.
  const { rows } = await postgres.query<{ name: string }>(
    `select proname as name from pg_stat_user_functions join pg_proc on pg_proc.oid = funcid
     join pg_language language on language.oid = prolang
     where lanname = 'sql' and (prosecdef or proconfig is not null) and provolatile <> 'v' order by name`,
  )
  expect(rows.map(({ name }) => name)).toEqual([])
})

/** How often the database calls one of its functions meanwhile. */
async function countCalls({ postgres }: Database, name: string, work: () => Promise<unknown>) {
  await postgres.exec(`set track_functions = 'all'`)
  await work()
  await postgres.exec(`reset track_functions; select pg_stat_force_next_flush()`)
  const { rows } = await postgres.query<{ calls: number }>(
    'select calls::int from pg_stat_user_functions where funcname = $1',
    [name],
  )
  return rows[0]?.calls ?? 0
}

test('whether somebody may take over is asked only of permits that are handed over', async ({
  as,
  database,
}) => {
  await database.postgres.exec('update safety_permits set handover_role = null where true')
  const list = () => as('workSupervisor').call('list_norva_site_safety_permits')
  expect(await countCalls(database, 'refusal_of_handover', list)).toBe(0)
})

test('the work of people who change together is judged once', async ({ database }) => {
  const change = () =>
    database.postgres.exec(
      `update safety_workers set job_title = 'Mason'
       where organization_id = (select id from organizations where organization_code = 'NILE-GATE')`,
    )
  expect(await countCalls(database, 'stop_blocked', change)).toBe(1)
})
