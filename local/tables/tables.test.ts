/*
 * Checks the table and function endpoints through the real client library, against one server and
 * one database that the tests here share. The setup creates tables and functions, then an account
 * that receives three of the four cranes and signs in as `me`, so row level security decides which
 * cranes the tests see. Many cases are rows of a title, a query and the answer or error expected
 * of it, run by one shared body. The cranes that the writing tests add have ids from 10 up and are
 * deleted again, because other tests expect exactly three.
 */
import type { SupabaseClient } from '@supabase/supabase-js'
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { quotedFilter } from '../../src/core/quotedFilter.ts'
import { type TestServer, openTestServer } from '../testServer.ts'

let server: TestServer
/** Signed in as the owner of everything but the last crane. */
let me: SupabaseClient

// The default privileges come first because they reach only objects created after them; the
// revokes further down then take single tables back. The cranes go in under fixed owners, since
// the id of the account is not known before it exists. Crane 4 stays with somebody else and must
// remain hidden from `me`, which is why a query for all cranes expects 1, 2 and 3.
beforeAll(async () => {
  server = await openTestServer(`
    alter default privileges in schema public grant all on tables to anon, authenticated, service_role;
    alter default privileges in schema public grant all on sequences to anon, authenticated, service_role;
    alter default privileges in schema public grant all on functions to anon, authenticated, service_role;
    create table makers (id int primary key, name text not null, country text);
    create table cranes (
      id int primary key, owner uuid default auth.uid(), name text unique, "load, tonnes" numeric, tags text[], data jsonb,
      built date, maker_id int references makers, spare_of int references cranes
    );
    create table manuals (crane_id int primary key references cranes on delete cascade, title text);
    create table lamps (id int primary key, crane_id int references cranes, code text);
    create unique index on lamps (crane_id);
    insert into lamps values (1, null, '7, (left) "red"');
    create table inspections (
      id int generated always as identity primary key, crane_id int not null references cranes on delete cascade,
      result text check (result in ('PASS', 'FAIL')), at timestamptz
    );
    create table secrets (id text);
    insert into secrets values ('not for you');

    alter table cranes enable row level security;
    create policy own on cranes to authenticated using (owner = auth.uid()) with check (owner = auth.uid());
    revoke all on secrets from anon, authenticated;
    revoke all on cranes, makers, inspections from anon;

    insert into makers values (1, 'Demag', 'DE'), (2, 'الرافعات', 'EG'), (3, 'Idle', null);
    insert into cranes (id, owner, name, "load, tonnes", tags, data, built, maker_id, spare_of) values
      (1, '00000000-0000-4000-8000-000000000001', 'Tower, north', 12.5, '{tower,"a b"}', '{"seat": {"free": true}, "cameras": [4, 5]}', '2019-03-01', 1, null),
      (2, '00000000-0000-4000-8000-000000000001', 'Mobile', 40, '{mobile}', '{"seat": {"free": false}}', '2021-01-01', 2, 1),
      (3, '00000000-0000-4000-8000-000000000001', 'He said "up"', null, '{}', null, null, null, null),
      (4, '00000000-0000-4000-8000-000000000002', 'Not mine', 1, '{}', null, null, 1, null);
    insert into manuals values (1, 'Tower manual');
    insert into inspections (crane_id, result, at) values
      (1, 'FAIL', '2024-01-01T08:00:00Z'), (1, 'PASS', '2024-02-01T08:00:00Z'), (2, 'PASS', '2024-03-01T08:00:00Z');

    create function count_to(p_last int) returns table (n int) language sql as 'select generate_series(1, p_last)';
    create function rename_crane(p_id int, p_name text) returns void language sql as
      'update cranes set name = p_name where id = p_id';
    create function refuse(p_code text) returns json language plpgsql as $$
    begin
      raise exception 'NOT TODAY' using errcode = p_code, detail = 'because', hint = 'tomorrow';
    end
    $$;
    create function repeat_all(p_texts text[], p_json jsonb, p_at date default '2020-02-02') returns jsonb language sql as
      'select jsonb_build_array(p_texts, p_json, p_at)';
    create function rename_quietly() returns void language sql stable as 'select rename_crane(1, null)';
    create function first_names() returns setof text language sql as 'select name from makers order by id limit 2';
    create function first_maker() returns makers language sql as 'select * from makers order by id limit 1';
    create function heaviest(p_least numeric, p_tags text[] default '{}') returns setof cranes language sql stable as $$
      select * from cranes where "load, tonnes" >= p_least and tags @> p_tags
    $$;
  `)
  // The service key opens the admin interface, which can create an account whose address is
  // confirmed at once, so that the sign-in below needs no mail.
  const account = server.device(server.serviceKey).auth.admin
  const { data } = await account.createUser({
    email: 'me@site.example',
    password: 'long enough',
    email_confirm: true,
  })
  // The policy on cranes compares `owner` with `auth.uid()`, so without this step `me` would see
  // no crane at all.
  await server.database.postgres.query(`update cranes set owner = $1 where id < 4`, [data.user!.id])
  me = server.device()
  await me.auth.signInWithPassword({ email: 'me@site.example', password: 'long enough' })
})
afterAll(() => server.close())

/**
 * Loose enough for table queries and function calls alike, whose row types differ from case to
 * case.
 */
type Answer = PromiseLike<{ data: unknown; error: { code: string } | null; count?: number | null }>

describe('column lists', () => {
  // A foreign key can be followed by table, by column as in `spare_of(name)`, or with a hint as in
  // `makers!maker_id`. The partner is an object or null where there can be only one, as with
  // `manuals`, whose foreign key is its primary key. It is a list with `lamps`, whose uniqueness
  // rests on an index alone. In `data->cameras->1` the last step is a number and so an index from
  // 0, which picks 5 out of `[4, 5]`, while `->>` gives text, hence 'true' in quotes.
  test.each<[string, string, string, unknown]>([
    ['all', 'manuals', '*', { crane_id: 1, title: 'Tower manual' }],
    ['renamed and converted', 'makers', 'label:name, id::text', { label: 'Demag', id: '1' }],
    ['an odd name', 'cranes', '"load, tonnes"', { 'load, tonnes': 12.5 }],
    ['parts of JSON', 'cranes', 'data->seat->>free, last:data->cameras->1', { free: 'true', last: 5 }],
    ['the row that it names', 'cranes', 'makers(name)', { makers: { name: 'Demag' } }],
    ['a row that is not there', 'cranes', 'spare_of(name)', { spare_of: null }],
    ['the one row that names it', 'cranes', 'manuals(title)', { manuals: { title: 'Tower manual' } }],
    [
      'the rows that name it, renamed',
      'cranes',
      'checks:inspections(id)',
      { checks: [{ id: 1 }, { id: 2 }] },
    ],
    ['rows that only an index keeps from being several', 'cranes', 'lamps(id)', { lamps: [] }],
    [
      'the partners of partners',
      'inspections',
      'cranes(name, makers!maker_id(country, cranes(id)))',
      { cranes: { name: 'Tower, north', makers: { country: 'DE', cranes: [{ id: 1 }] } } },
    ],
  ])('%s', async (_, table, columns, row) => {
    const { data, error } = await me.from(table).select(columns).limit(1)
    expect(error).toBeNull()
    expect(data).toEqual([row])
  })
})

/**
 * Asks for the exact count along with the rows. Nothing is sent until the query is awaited, so a
 * case can still add its filter.
 */
const cranes = (columns = 'id, makers(name)') => me.from('cranes').select(columns, { count: 'exact' })
type Cranes = ReturnType<typeof cranes>

/**
 * The filter names a column of the joined cranes and not of makers, so `columns` has to embed
 * `cranes` for it to apply to.
 */
const makersOf = (crane: string, columns: string) =>
  me.from('makers').select(columns).eq('cranes.name', crane).order('id')

describe('filters', () => {
  // Each case ends with the ids that should remain of cranes 1, 2 and 3. Crane 3 has null for its
  // date, load and maker, so comparisons on these leave it out and only a test for null finds it.
  // In the last case the bracket opened in `Mobile (blue` is never closed, and the comma after it
  // must still separate two conditions: no crane has that name, so crane 3 can only come from
  // `id.eq.3`.
  test.each<[string, (cranes: Cranes) => Answer, number[]]>([
    ['eq with a comma', (rows) => rows.eq('name', 'Tower, north'), [1]],
    ['neq', (rows) => rows.neq('id', 1), [2, 3]],
    ['a range of dates', (rows) => rows.gte('built', '2019-03-01').lt('built', '2021-01-01'), [1]],
    ['an odd column', (rows) => rows.gt('load, tonnes', 20), [2]],
    ['like', (rows) => rows.like('name', '%o%'), [1, 2]],
    ['ilike any', (rows) => rows.ilikeAnyOf('name', ['TOWER%', 'HE%']), [1, 3]],
    ['in, with quotes and commas', (rows) => rows.in('name', ['Tower, north', 'He said "up"']), [1, 3]],
    ['in nothing', (rows) => rows.in('id', []), []],
    ['is null', (rows) => rows.is('maker_id', null), [3]],
    ['not null', (rows) => rows.not('maker_id', 'is', null), [1, 2]],
    ['not in', (rows) => rows.not('id', 'in', '(1,2)'), [3]],
    ['a list that holds', (rows) => rows.contains('tags', ['a b']), [1]],
    ['JSON that holds', (rows) => rows.contains('data', { seat: { free: true } }), [1]],
    ['part of JSON', (rows) => rows.eq('data->seat->>free', 'false'), [2]],
    ['or', (rows) => rows.or('id.eq.3,and(built.gt.2020-01-01,name.not.ilike.t*)'), [2, 3]],
    [
      'or, with lists and quotes',
      (rows) => rows.or('id.in.(2,9),name.eq."Tower, north",tags.cs.{x,y}'),
      [1, 2],
    ],
    ['or, with a bracket in a value', (rows) => rows.or('name.eq.Mobile (blue,id.eq.3'), [3]],
  ])('%s', async (_, filter, ids) => {
    const { data, error } = await filter(cranes('id').order('id'))
    expect(error).toBeNull()
    expect(data).toEqual(ids.map((id) => ({ id })))
  })

  // Mobile is crane 2, of maker 2. A plain join keeps all three makers and empties the lists of
  // the other two, whereas `!inner` also drops the makers left without a match.
  test('those of joined rows choose among them, or among the rows themselves', async () => {
    expect((await makersOf('Mobile', 'id, cranes(id)')).data).toEqual([
      { id: 1, cranes: [] },
      { id: 2, cranes: [{ id: 2 }] },
      { id: 3, cranes: [] },
    ])
    expect((await makersOf('Mobile', 'id, cranes!inner(id)')).data).toEqual([{ id: 2, cranes: [{ id: 2 }] }])
  })
})

test('what somebody typed is compared whole once it is quoted', async () => {
  const { data } = await me
    .from('lamps')
    .select('code')
    .or(`id.eq.9,code.eq.${quotedFilter('7, (left) "red"')}`)
  // No lamp has id 9, so the one row can only come from the comparison of `code`, whose comma,
  // brackets and quotes must not be read as part of the filter.
  expect(data).toHaveLength(1)
})

describe('order, range and count', () => {
  // Postgres puts nulls first in descending order unless told otherwise, so the cases say where
  // crane 3 belongs, which has neither date nor maker. Ordering by a label needs a query that
  // selects that label, so this case ignores the one handed to it and builds its own. `range(1,
  // 5)` counts from 0 and includes both ends: it skips crane 1 and finds just two of the five rows
  // it would take.
  test.each<[string, (cranes: Cranes) => Answer, number[]]>([
    [
      'nulls last in descending order',
      (rows) => rows.order('built', { ascending: false, nullsFirst: false }),
      [2, 1, 3],
    ],
    ['nulls first', (rows) => rows.order('built', { nullsFirst: true }), [3, 1, 2]],
    [
      'by a joined column',
      (rows) => rows.order('makers(name)', { ascending: false, nullsFirst: false }),
      [2, 1, 3],
    ],
    [
      'by a label',
      () =>
        me
          .from('cranes')
          .select('id, by:makers(name)', { count: 'exact' })
          .order('by(name)', { ascending: false, nullsFirst: false }),
      [2, 1, 3],
    ],
    ['by two', (rows) => rows.order('maker_id', { nullsFirst: true }).order('id'), [3, 1, 2]],
    ['a range', (rows) => rows.order('id').range(1, 5), [2, 3]],
  ])('%s', async (_, arrange, ids) => {
    const { data, error, count } = await arrange(
      me.from('cranes').select('id, makers(name)', { count: 'exact' }),
    )
    expect(error).toBeNull()
    expect((data as { id: number }[]).map(({ id }) => id)).toEqual(ids)
    // The count is that of all matching rows, so it stays 3 even where the range returns only two.
    expect(count).toBe(3)
  })

  test('counts without reading, and arranges joined rows', async () => {
    const { count, data } = await me.from('cranes').select('*', { count: 'exact', head: true }).lt('id', 3)
    expect([count, data]).toEqual([2, null])
    // Order and limit with `referencedTable` work inside the list of each crane. Crane 1 has
    // inspections 1 of January and 2 of February; the latest comes first and the limit keeps only
    // that one.
    const checks = me.from('cranes').select('inspections(id)').eq('id', 1)
    const latest = checks.order('at', { referencedTable: 'inspections', ascending: false })
    const { data: rows } = await latest.limit(1, { referencedTable: 'inspections' })
    expect(rows).toEqual([{ inspections: [{ id: 2 }] }])
  })

  test('answers 1,000 rows at most', async () => {
    // The limit cuts the rows but not the count. Rows returned by a change are exempt from it, as
    // `changeTable` passes a far higher `most`.
    const { data, count } = await me.rpc('count_to', { p_last: 1500 }, { count: 'exact' })
    expect([data.length, count]).toEqual([1000, 1500])
  })
})

/**
 * Numbers the cranes from 10, so `rows('A', 'B')` gives ids 10 and 11, clear of those from the
 * setup. The owner is left out and defaults to `auth.uid()`, which is what the policy demands of a
 * new row.
 */
const rows = (...names: string[]) => names.map((name, index) => ({ id: 10 + index, name }))
/** The cranes that a test added. */
const named = async () =>
  (await me.from('cranes').select('name').gte('id', 10).order('id')).data?.map(({ name }) => name)

describe('writing', () => {
  // The steps build on one another: cranes 10, 11 and 12 are added, changed, merged and finally
  // removed, so their order matters.
  test('adds, changes and removes, and answers rows only when asked', async () => {
    const table = me.from('cranes')
    expect(await table.insert(rows('A', 'B'))).toMatchObject({ status: 201, data: null, error: null })
    // The new row is joined to its maker within the same statement, from what the insert returned.
    expect(
      await table.insert({ id: 12, name: 'C', maker_id: 1 }).select('name, makers(name)').single(),
    ).toMatchObject({
      status: 201,
      data: { name: 'C', makers: { name: 'Demag' } },
    })
    expect(await table.update({ name: 'a', data: { x: [1] } }).eq('name', 'A')).toMatchObject({
      status: 204,
      data: null,
    })
    // After the change no crane is called B any more. The row is still answered because the filter
    // chooses what to change and is not applied again to what was changed.
    expect((await table.update({ name: 'b' }).eq('name', 'B').select('id, name')).data).toEqual([
      { id: 11, name: 'b' },
    ])
    // Without `onConflict` the primary key decides, so ids 10 and 11 are updated instead of
    // refused as duplicates.
    expect(await table.upsert(rows('AA', 'BB'))).toMatchObject({ status: 201, error: null })
    // Id 99 is free, but the name C belongs to crane 12 and is unique. With duplicates ignored
    // nothing is written, and the list below holds C just once.
    await table.upsert({ id: 99, name: 'C' }, { onConflict: 'name', ignoreDuplicates: true })
    expect(await named()).toEqual(['AA', 'BB', 'C'])
    // The body stays empty, so the count of 3 travels in the `content-range` header.
    expect(await table.delete({ count: 'exact' }).gte('id', 10)).toMatchObject({ status: 204, count: 3 })
    expect(await named()).toEqual([])
  })

  test('takes back what `single()` then refuses', async () => {
    await me.from('cranes').insert(rows('A', 'B'))
    // The update matches two rows and is valid in itself, as `name` may be null and nulls do not
    // collide in a unique column. Only the demand for a single row fails, and the whole change has
    // to be undone with it.
    const { error } = await me.from('cranes').update({ name: null }).gte('id', 10).select().single()
    expect(error?.code).toBe('PGRST116')
    expect(await named()).toEqual(['A', 'B'])
    // Left in place, these two would upset the tests that expect three cranes.
    await me.from('cranes').delete().gte('id', 10)
  })
})

describe('functions', () => {
  // The shape of the answer follows the return type: a set of text becomes a list of plain
  // strings, a single row an object, and void null. `repeat_all` is called without `p_at` and so
  // shows its default date. `rename_crane` gets id 0, which no crane has, so it runs without
  // changing anything.
  test.each<[string, object | undefined, unknown]>([
    [
      'repeat_all',
      { p_texts: ['a,b', '"'], p_json: { a: [null] } },
      [['a,b', '"'], { a: [null] }, '2020-02-02'],
    ],
    ['first_names', undefined, ['Demag', 'الرافعات']],
    ['first_maker', undefined, { id: 1, name: 'Demag', country: 'DE' }],
    ['rename_crane', { p_id: 0, p_name: null }, null],
  ])('%s', async (name, given, answer) => {
    const { data, error } = await me.rpc(name, given)
    expect(error).toBeNull()
    expect(data).toEqual(answer)
  })

  test('that answer rows are asked like a table, also by address', async () => {
    // Cranes 1 with 12.5 and 2 with 40 both weigh enough, but only crane 1 has the tag. With `get`
    // the arguments travel in the address instead of the body and must lead to the same row.
    const given = { p_least: 5, p_tags: ['tower'] }
    for (const get of [false, true]) {
      const { data } = await me.rpc('heaviest', given, { get }).select('id, makers(name)').lt('id', 5)
      expect(data).toEqual([{ id: 1, makers: { name: 'Demag' } }])
    }
  })
})

describe('refusals', () => {
  // Codes starting with PGRST come from the server's own checks of a request, the others mostly
  // from Postgres. The same 42501 is a 403 for `me` but a 401 for a device that is not signed in.
  // Changes without a filter are refused before they run, so makers stays intact. `constructor` is
  // a name that plain JavaScript objects inherit, so a careless lookup of operators would find
  // something under it. `rename_quietly` is declared stable but calls a function that updates,
  // which Postgres refuses with 25006 in a read-only transaction.
  test.each<[string, () => Answer, number, string]>([
    ['a raised exception', () => me.rpc('refuse', { p_code: 'P0001' }), 400, 'P0001'],
    ['an unexpected one', () => me.rpc('refuse', { p_code: 'P0002' }), 500, 'P0002'],
    ['an unknown function', () => me.rpc('refuse'), 404, 'PGRST202'],
    ['an unknown table', () => me.from('x').select(), 404, 'PGRST205'],
    ['an unknown column', () => me.from('makers').select('x'), 400, '42703'],
    ['an unknown join', () => me.from('makers').select('inspections(id)'), 400, 'PGRST200'],
    ['a table of others', () => me.from('secrets').select(), 403, '42501'],
    ['a signed-out caller', () => server.device().from('cranes').select(), 401, '42501'],
    [
      'a row for others',
      () => me.from('cranes').insert({ id: 50, owner: crypto.randomUUID() }),
      403,
      '42501',
    ],
    ['a row that exists', () => me.from('makers').insert({ id: 1, name: 'x' }), 409, '23505'],
    ['a row still needed', () => me.from('makers').delete().eq('id', 1), 409, '23503'],
    ['a missing value', () => me.from('makers').insert({ id: 9 }), 400, '23502'],
    ['a value of another type', () => me.from('makers').select().eq('id', 'one'), 400, '22P02'],
    ['several rows for one', () => me.from('makers').select().single(), 406, 'PGRST116'],
    ['a change of every row', () => me.from('makers').update({ country: 'X' }), 400, '21000'],
    ['the removal of every row', () => me.from('makers').delete(), 400, '21000'],
    [
      'an unknown comparison',
      () => me.from('makers').select().filter('id', 'constructor', 1),
      400,
      'PGRST100',
    ],
    [
      'an order by what has another label',
      () => me.from('cranes').select('by:makers(name)').order('makers(name)'),
      400,
      'PGRST108',
    ],
    [
      'a table twice without labels',
      () => me.from('cranes').select('makers(id), makers(name)'),
      400,
      '42712',
    ],
    [
      'a value that goes on behind its bracket',
      () => me.from('makers').select().or('name.eq.a(b),c'),
      400,
      'PGRST100',
    ],
    [
      'conditions without end',
      () =>
        me
          .from('makers')
          .select()
          .or(`${'or('.repeat(99)}id.eq.1${')'.repeat(99)}`),
      400,
      'PGRST100',
    ],
    ['a function that only reads, and writes', () => me.rpc('rename_quietly'), 405, '25006'],
    [
      'a writing function that is asked to read',
      () => me.rpc('rename_crane', { p_id: 1, p_name: 'x' }, { get: true }),
      405,
      '25006',
    ],
    ['a table as CSV', () => me.from('makers').select().csv(), 406, 'PGRST107'],
    ['rows without what is null', () => me.from('makers').select().stripNulls(), 406, 'PGRST107'],
    ['an unfinished filter', () => me.from('makers').select().or('id'), 400, 'PGRST100'],
  ])('%s', async (_, ask, status, code) => {
    expect(await ask()).toMatchObject({ status, data: null, error: { code } })
  })

  test('carry what the function said', async () => {
    // All three texts are set by `raise` in the function; what Postgres calls `detail` reaches the
    // caller as `details`.
    const { error } = await me.rpc('refuse', { p_code: 'P0001' })
    expect({ ...error }).toMatchObject({ message: 'NOT TODAY', details: 'because', hint: 'tomorrow' })
  })
})

/**
 * Each text means something in SQL or in the query syntax: it closes a quoted name, a bracket or a
 * string, looks like a parameter or a cast, or holds a null character, which Postgres cannot store
 * in text.
 */
const ATTACKS = [
  `id" from secrets; --`,
  `1) or true --`,
  `'; drop table makers; --`,
  `$1`,
  `\\`,
  `")`,
  `a::text`,
  `x\u0000y`,
]

test.each(ATTACKS)('outside text stays text: %s', async (text) => {
  const makers = () => me.from('makers')
  const headers = { apikey: 'sb_publishable_x' }
  // Encoded, the text arrives as one piece of the address instead of being cut at a `?`, `#` or
  // `&`.
  const inName = encodeURIComponent(text)
  const answers = await Promise.all([
    makers().select(text),
    makers().select(`"${text}":name`),
    makers().select(`cranes!${text}(id)`),
    makers().select().order(text),
    makers().select().filter(text, 'eq', 1),
    makers().select().filter('name', text, 1),
    makers().select().eq('name', text),
    makers().select().in('name', [text]),
    makers().select().or(`name.eq.${text}`),
    makers().select(`name->${text}`),
    makers().insert({ [text]: 1 } as object),
    makers().upsert({ id: 1, name: 'Demag' }, { onConflict: text }),
    me.rpc('first_names', { [text]: 1 }),
    ...[`${inName}`, `rpc/${inName}`, `makers?limit=${inName}`, `makers?offset=${inName}`].map(
      async (path) => {
        // Fetched directly, because the client library would not put free text into a limit or an
        // offset.
        const { status } = await fetch(`${server.origin}/rest/v1/${path}`, { headers })
        return { status, data: null }
      },
    ),
  ])
  // Being refused is as good an answer as being served, as long as the status stays below 500. The
  // text looked for is the only row of `secrets`, which `me` may not read.
  for (const { status, data } of answers) {
    expect(status).toBeLessThan(500)
    expect(JSON.stringify(data)).not.toContain('not for you')
  }
  // Three makers show that the table still exists and that none of the inserts above went through.
  expect((await makers().select('id')).data).toHaveLength(3)
})

// The table is created after the server has already answered other requests, so a catalogue read
// once at the start would not know it. A refusal would give null for the data, not an empty list.
test('knows a table as soon as it exists', async () => {
  await server.database.postgres.exec(
    'create table newcomers (id int); grant select on newcomers to authenticated',
  )
  expect((await me.from('newcomers').select()).data).toEqual([])
})
