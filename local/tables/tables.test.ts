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

/** What a query answers: its rows, or why it was refused. */
type Query = (
  from: SupabaseClient['from'],
) => PromiseLike<{ data: unknown; error: { code: string } | null; status: number }>

describe('reading', () => {
  test.each<[string, Query, unknown]>([
    ['all columns', (from) => from('manuals').select(), [{ crane_id: 1, title: 'Tower manual' }]],
    ['renamed', (from) => from('makers').select('label:name').eq('id', 1), [{ label: 'Demag' }]],
    [
      'an odd column',
      (from) => from('cranes').select('"load, tonnes"').gt('load, tonnes', 20),
      [{ 'load, tonnes': 40 }],
    ],
    [
      'parts of JSON',
      (from) => from('cranes').select('data->seat->>free, last:data->cameras->1').eq('id', 1),
      [{ free: 'true', last: 5 }],
    ],
    [
      'one partner',
      (from) => from('cranes').select('makers(name)').eq('id', 2),
      [{ makers: { name: 'الرافعات' } }],
    ],
    [
      'no partner',
      (from) => from('cranes').select('id, makers(name)').eq('id', 3),
      [{ id: 3, makers: null }],
    ],
    [
      'the one row that names it',
      (from) => from('cranes').select('manuals(title)').eq('id', 1),
      [{ manuals: { title: 'Tower manual' } }],
    ],
    [
      'many partners, in order, with their own',
      (from) =>
        from('makers')
          .select('name, built:cranes(name, inspections(result))')
          .eq('id', 1)
          .order('id', { referencedTable: 'built.inspections', ascending: false }),
      [
        {
          name: 'Demag',
          built: [{ name: 'Tower, north', inspections: [{ result: 'PASS' }, { result: 'FAIL' }] }],
        },
      ],
    ],
    [
      'the same table by its column',
      (from) => from('cranes').select('id, original:spare_of(name)').eq('id', 2),
      [{ id: 2, original: { name: 'Tower, north' } }],
    ],
  ])('%s', async (_, query, rows) => {
    const { data, error } = await query(me.from.bind(me))
    expect(error).toBeNull()
    expect(data).toEqual(rows)
  })
})
