import type { SupabaseClient } from '@supabase/supabase-js'
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { type TestServer, openTestServer } from '../testServer.ts'

let server: TestServer
/** Signed in as the owner of everything but the last crane. */
let me: SupabaseClient

beforeAll(async () => {
  server = await openTestServer(`
    create table makers (id int primary key, name text not null, country text);
    create table cranes (
      id int primary key, owner uuid default auth.uid(), name text unique, "load, tonnes" numeric, tags text[], data jsonb,
      built date, maker_id int references makers, spare_of int references cranes
    );
    create table manuals (crane_id int primary key references cranes on delete cascade, title text);
    create table inspections (
      id int generated always as identity primary key, crane_id int not null references cranes on delete cascade,
      result text check (result in ('PASS', 'FAIL')), at timestamptz
    );
    create table secrets (id int);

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
    create function heaviest(p_least numeric, p_tags text[] default '{}') returns setof cranes language sql stable as $$
      select * from cranes where "load, tonnes" >= p_least and tags @> p_tags
    $$;
  `)
  const account = server.device(server.serviceKey).auth.admin
  const { data } = await account.createUser({
    email: 'me@site.example',
    password: 'long enough',
    email_confirm: true,
  })
  await server.database.postgres.query(`update cranes set owner = $1 where id < 4`, [data.user!.id])
  me = server.device()
  await me.auth.signInWithPassword({ email: 'me@site.example', password: 'long enough' })
})
afterAll(() => server.close())

type Answer = PromiseLike<{ data: unknown; error: { code: string } | null; count?: number | null }>

describe('column lists', () => {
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

type Cranes = ReturnType<ReturnType<SupabaseClient['from']>['select']>

describe('filters', () => {
  test.each<[string, (cranes: Cranes) => Answer, number[]]>([
    ['eq with a comma', (cranes) => cranes.eq('name', 'Tower, north'), [1]],
    ['neq', (cranes) => cranes.neq('id', 1), [2, 3]],
    ['a range of dates', (cranes) => cranes.gte('built', '2019-03-01').lt('built', '2021-01-01'), [1]],
    ['an odd column', (cranes) => cranes.gt('load, tonnes', 20), [2]],
    ['like', (cranes) => cranes.like('name', '%o%'), [1, 2]],
    ['ilike any', (cranes) => cranes.ilikeAnyOf('name', ['TOWER%', 'HE%']), [1, 3]],
    ['in, with quotes and commas', (cranes) => cranes.in('name', ['Tower, north', 'He said "up"']), [1, 3]],
    ['in nothing', (cranes) => cranes.in('id', []), []],
    ['is null', (cranes) => cranes.is('maker_id', null), [3]],
    ['not null', (cranes) => cranes.not('maker_id', 'is', null), [1, 2]],
    ['not in', (cranes) => cranes.not('id', 'in', '(1,2)'), [3]],
    ['a list that holds', (cranes) => cranes.contains('tags', ['a b']), [1]],
    ['JSON that holds', (cranes) => cranes.contains('data', { seat: { free: true } }), [1]],
    ['part of JSON', (cranes) => cranes.eq('data->seat->>free', 'false'), [2]],
    ['or', (cranes) => cranes.or('id.eq.3,and(built.gt.2020-01-01,name.not.ilike.t*)'), [2, 3]],
    [
      'or, with lists and quotes',
      (cranes) => cranes.or('id.in.(2,9),name.eq."Tower, north",tags.cs.{x,y}'),
      [1, 2],
    ],
  ])('%s', async (_, filter, ids) => {
    const { data, error } = await filter(me.from('cranes').select('id').order('id'))
    expect(error).toBeNull()
    expect(data).toEqual(ids.map((id) => ({ id })))
  })

  test('those of joined rows choose among them, or among the rows themselves', async () => {
    const makers = (columns: string) =>
      me.from('makers').select(columns).eq('cranes.name', 'Mobile').order('id')
    expect((await makers('id, cranes(id)')).data).toEqual([
      { id: 1, cranes: [] },
      { id: 2, cranes: [{ id: 2 }] },
      { id: 3, cranes: [] },
    ])
    expect((await makers('id, cranes!inner(id)')).data).toEqual([{ id: 2, cranes: [{ id: 2 }] }])
  })
})

describe('order, range and count', () => {
  test.each<[string, (cranes: Cranes) => Answer, number[]]>([
    [
      'nulls last in descending order',
      (cranes) => cranes.order('built', { ascending: false, nullsFirst: false }),
      [2, 1, 3],
    ],
    ['nulls first', (cranes) => cranes.order('built', { nullsFirst: true }), [3, 1, 2]],
    [
      'by a joined column',
      (cranes) => cranes.order('makers(name)', { ascending: false, nullsFirst: false }),
      [2, 1, 3],
    ],
    ['by two', (cranes) => cranes.order('maker_id', { nullsFirst: true }).order('id'), [3, 1, 2]],
    ['a range', (cranes) => cranes.order('id').range(1, 5), [2, 3]],
  ])('%s', async (_, arrange, ids) => {
    const { data, error, count } = await arrange(
      me.from('cranes').select('id, makers(name)', { count: 'exact' }),
    )
    expect(error).toBeNull()
    expect((data as { id: number }[]).map(({ id }) => id)).toEqual(ids)
    expect(count).toBe(3)
  })

  test('counts without reading, and arranges joined rows', async () => {
    const { count, data } = await me.from('cranes').select('*', { count: 'exact', head: true }).lt('id', 3)
    expect([count, data]).toEqual([2, null])
    const checks = me.from('cranes').select('inspections(id)').eq('id', 1)
    const latest = checks.order('at', { referencedTable: 'inspections', ascending: false })
    const { data: rows } = await latest.limit(1, { referencedTable: 'inspections' })
    expect(rows).toEqual([{ inspections: [{ id: 2 }] }])
  })

  test('answers 1,000 rows at most', async () => {
    const { data, count } = await me.rpc('count_to', { p_last: 1500 }, { count: 'exact' })
    expect([data.length, count]).toEqual([1000, 1500])
  })
})
