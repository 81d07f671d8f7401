/*
 * Tries live rows from end to end: letters are written straight into the database of a test
 * server, and client devices or bare sockets collect what they are told. The tests share that
 * server and what one writes can outlast it, so they make fresh accounts to stay out of each
 * other's way. A listener has to be subscribed before the write that it shall hear. To show that
 * something was not told, a test first waits for what must arrive, or for a fixed while, and then
 * counts.
 */
import type { RealtimePostgresChangesPayload, SupabaseClient } from '@supabase/supabase-js'
import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import ws from 'ws'
import { type TestServer, openTestServer } from '../testServer.ts'

/** A letter is read by its recipient, and by nobody whose account was closed. */
const SQL = `
  create table letters (
    id uuid primary key default gen_random_uuid(),
    recipient uuid not null,
    kind text not null default 'LETTER',
    pages int not null default 1,
    data jsonb,
    draft text,
    size int generated always as (length(draft)) stored
  );
  alter table letters enable row level security;
  revoke all on letters from anon, authenticated;
  grant select (id, recipient, kind, pages, data) on letters to authenticated;
  create policy "own letters" on letters for select to authenticated using (recipient = (select auth.uid()));
  create table diaries (id uuid primary key);
  alter publication supabase_realtime add table letters;`

let server: TestServer
beforeAll(async () => {
  server = await openTestServer(SQL)
})
afterAll(() => server.close())

async function newAccount(): Promise<string> {
  const id = crypto.randomUUID()
  await server.database.postgres.query('insert into auth.users (id) values ($1)', [id])
  // The session takes the account's own id, so one value serves both columns. A test can end the
  // session by deleting this row while the account stays.
  await server.database.postgres.query('insert into auth.sessions (id, user_id) values ($1, $1)', [id])
  return id
}

const devices: SupabaseClient[] = []
afterEach(async () => {
  // Taking the devices out with `splice(0)` empties the shared list, so the next test does not
  // close them a second time.
  await Promise.all(devices.splice(0).map((device) => device.removeAllChannels()))
})

async function deviceOf(account: string): Promise<SupabaseClient> {
  const device = server.device()
  devices.push(device)
  await device.realtime.setAuth(server.tokenOf(account))
  return device
}

type Heard = RealtimePostgresChangesPayload<Record<string, unknown>>

/** Everything that the device is told from now on. */
async function listen(
  device: SupabaseClient,
  wish: { event?: string; table?: string; filter?: string } = {},
) {
  const heard: Heard[] = []
  const channel = device.channel(crypto.randomUUID())
  const all = { event: '*' as const, schema: 'public', table: 'letters', ...(wish as object) }
  // Settles with the first status: anything but SUBSCRIBED rejects, which is what the tests of
  // refused wishes wait for. Later statuses change nothing, since a promise settles once.
  await new Promise<void>((resolve, reject) => {
    channel
      .on('postgres_changes', all, (change) => heard.push(change))
      .subscribe((status, error) =>
        status === 'SUBSCRIBED' ? resolve() : reject(error ?? new Error(status)),
      )
  })
  return { heard, channel }
}

/**
 * Gives the id of the first row returned, and undefined for a statement without `returning`.
 */
const write = async (sql: string, values?: unknown[]) =>
  (await server.database.postgres.query<{ id: string }>(sql, values)).rows[0]?.id

const send = (recipient: string, kind = 'LETTER', pages = 1) =>
  write('insert into letters (recipient, kind, pages) values ($1, $2, $3) returning id', [
    recipient,
    kind,
    pages,
  ])

/** Long enough for whatever is told to arrive. */
const settle = () => wait(200)

/** Waits until a busy machine has told hundreds, too; the test's own time is the limit. */
const soon = (check: () => unknown) => vi.waitFor(check, 100_000)

test('tells the reader of a row what happened to it, and a stranger only that some row is gone', async () => {
  const [me, stranger] = [await newAccount(), await newAccount()]
  const mine = await listen(await deviceOf(me))
  const others = [
    await listen(await deviceOf(stranger)),
    await listen(await deviceOf(stranger), { filter: `recipient=eq.${me}` }),
    await listen(server.device(), { filter: `recipient=eq.${me}` }),
  ]
  // The reader has no grant on `draft`, nor on the `size` computed from it, so the row expected
  // below holds neither. The long draft and the Arabic name also show that a large row and letters
  // beyond ASCII arrive whole.
  const id = await write(
    `insert into letters (recipient, data, draft) values ($1, '{"reporter": "منى", "code": "1"}', $2) returning id`,
    [me, 'x'.repeat(20_000)],
  )
  await soon(() => expect(mine.heard).toHaveLength(1))
  await write(`update letters set kind = 'READ' where id = $1`, [id])
  await soon(() => expect(mine.heard).toHaveLength(2))
  await write('delete from letters where id = $1', [id])
  await soon(() => expect(mine.heard).toHaveLength(3))

  const row = { id, recipient: me, kind: 'LETTER', pages: 1, data: { reporter: 'منى', code: '1' } }
  expect(mine.heard.map((change) => [change.eventType, change.new, change.old])).toEqual([
    ['INSERT', row, {}],
    ['UPDATE', { ...row, kind: 'READ' }, { id }],
    ['DELETE', {}, { id }],
  ])
  // One each, and that one is the deletion: `concerns` compares no ids for a DELETE, so even a
  // filter on somebody else's letters lets it through. The insert and the update reached none of
  // these three, the last of which never signed in.
  await soon(() => expect(others.map(({ heard }) => heard.length)).toEqual([1, 1, 1]))
  expect(others.map(({ heard }) => heard[0]!.old)).toEqual([{ id }, { id }, { id }])
})

test('tells only of the rows that were asked for', async () => {
  // Each filter stands beside the letters it should let through, as kind and pages in the order of
  // sending. Conditions parted by a comma must all hold: `pages=lt.5,kind=eq.ALARM` drops LETTER 3
  // for its kind and ALARM 5 for its pages, which leaves ALARM 1. A comma within quotes belongs to
  // the value. The last two filters are accepted and simply match nothing.
  const expected = {
    'kind=eq.ALARM': ['ALARM 1', 'ALARM 5'],
    'kind=neq.ALARM': ['LETTER 3', 'a,b 9'],
    'kind=in.(LETTER,"a,b")': ['LETTER 3', 'a,b 9'],
    'kind=not.in.(LETTER,"a,b")': ['ALARM 1', 'ALARM 5'],
    'kind=eq."a,b"': ['a,b 9'],
    'kind=ilike.al%': ['ALARM 1', 'ALARM 5'],
    'kind=match.^A': ['ALARM 1', 'ALARM 5'],
    'pages=gte.5': ['ALARM 5', 'a,b 9'],
    'pages=lt.5,kind=eq.ALARM': ['ALARM 1'],
    'data=is.null': ['ALARM 1', 'LETTER 3', 'ALARM 5', 'a,b 9'],
    'data=not.is.null': [],
    "kind=eq.' or true --": [],
    'pages=eq.many': [],
  }
  const me = await newAccount()
  const device = await deviceOf(me)
  const filters = Object.keys(expected)
  const listeners = await Promise.all(filters.map((filter) => listen(device, { event: 'INSERT', filter })))
  await send(me, 'ALARM', 1)
  await send(me, 'LETTER', 3)
  await send(me, 'ALARM', 5)
  await send(me, 'a,b', 9)
  // Index 9 is `data=is.null`, which fits all four letters, so its fourth shows that the last one
  // has been told. The pause after it leaves time for letters that a filter should have held back.
  // A filter added above this one moves the index.
  await soon(() => expect(listeners[9]!.heard).toHaveLength(4))
  await settle()
  const heard = listeners.map((listener) =>
    listener.heard.map(({ new: row }) => ('kind' in row ? `${row.kind} ${row.pages}` : 'nothing')),
  )
  expect(Object.fromEntries(filters.map((filter, index) => [filter, heard[index]]))).toEqual(expected)
})

// `subscribe` throws for each of these, either because no published table fits or because
// `filterSql` cannot build the condition. `constructor` is tried since every plain object inherits
// that name, so a careless lookup of comparisons would find it.
test.each([
  ['a table that is not published', { table: 'diaries' }],
  ['a column that is not there', { filter: 'owner=eq.1' }],
  ['SQL in place of a column', { filter: 'true or id=eq.1' }],
  ['an unknown comparison', { filter: 'kind=constructor.1' }],
])('refuses to follow %s', async (_, wish) => {
  await expect(listen(await deviceOf(await newAccount()), wish)).rejects.toThrow()
})

test('falls silent when the token or the session ends, and speaks again after a renewal', async () => {
  const [me, leaver] = [await newAccount(), await newAccount()]
  const device = await deviceOf(me)
  const { heard } = await listen(device)
  const gone = await listen(await deviceOf(leaver))
  await device.realtime.setAuth(server.tokenOf(me, -1))
  // The server reads in the order of sending, so it knows the token by now.
  await expect(listen(device)).rejects.toThrow()
  // Only the session goes; the leaver's device keeps the token it had. Its silence therefore comes
  // from the missing session, while the other device is silent because of its token.
  await write('delete from auth.sessions where user_id = $1', [leaver])
  await Promise.all([send(me), send(leaver)])
  await settle()
  expect([heard, gone.heard]).toEqual([[], []])

  await device.realtime.setAuth(server.tokenOf(me))
  // Sends anew at each attempt, because a letter written before the server has taken in the new
  // token is not told later. How many arrive is thus open, and only that some do is checked.
  await soon(async () => {
    await send(me)
    expect(heard).not.toEqual([])
  })
})

test('keeps the channels of one device apart, and ends one without the others', async () => {
  const me = await newAccount()
  const device = await deviceOf(me)
  // The second channel asks for deletions alone, so the insert reaches just the first. Once the
  // second has heard the deletion, an unchanged count on the first shows that its removal took
  // effect.
  const [first, second] = [await listen(device), await listen(device, { event: 'DELETE' })]
  await send(me)
  await soon(() => expect(first.heard).toHaveLength(1))
  expect(await device.removeChannel(first.channel)).toBe('ok')
  await write('delete from letters where recipient = $1', [me])
  await soon(() => expect(second.heard).toHaveLength(1))
  expect(first.heard).toHaveLength(1)
})

/** A socket of no client library. */
async function openSocket(): Promise<ws> {
  // The key `x` is no valid token, yet the socket opens: `liveRows` checks a token only in the
  // callback that handles wishes. Replacing `http` also turns `https` into `wss`.
  const socket = new ws(`${server.origin.replace('http', 'ws')}/realtime/v1/websocket?apikey=x&vsn=2.0.0`)
  await new Promise((resolve) => socket.on('open', resolve))
  return socket
}

const closing = (socket: ws) => new Promise<number>((resolve) => socket.on('close', resolve))

// Broken JSON, JSON that is no list, and a join without a payload. 1008 is the close code for a
// message that breaks the receiver's rules.
test.each(['{"not": "a frame"', '7', '["1","1","t","phx_join",null]'])('hangs up on %s', async (frame) => {
  const socket = await openSocket()
  socket.send(frame)
  expect(await closing(socket)).toBe(1008)
})

test('reaches hundreds at once, and drops who never reads', async () => {
  const sleeping = await newAccount()
  const sleeper = await openSocket()
  const wish = { event: '*', schema: 'public', table: 'letters', filter: `recipient=eq.${sleeping}` }
  const join = { config: { postgres_changes: [wish] }, access_token: server.tokenOf(sleeping) }
  sleeper.send(JSON.stringify(['1', '1', 'realtime:sleep', 'phx_join', join]))
  // The first message shows that the server has dealt with the join. Pausing earlier could leave
  // the sleeper without a subscription, and nothing would pile up for it.
  await new Promise((resolve) => sleeper.on('message', resolve))
  sleeper.pause()
  const pages = JSON.stringify('x'.repeat(500_000))
  // Thirty letters of 500,000 characters make 15 million that the paused socket leaves unread, so
  // they have to wait on the server's side.
  for (let sent = 0; sent < 30; sent += 1) {
    await write('insert into letters (recipient, data) values ($1, $2)', [sleeping, pages])
  }

  const accounts = await Promise.all(Array.from({ length: 300 }, newAccount))
  const listeners = await Promise.all(
    accounts.map(async (id) => listen(await deviceOf(id), { event: 'INSERT', filter: `recipient=eq.${id}` })),
  )
  // Writes one letter for every session, including the sleeper's and those left by earlier tests.
  // Each listener filters by its own id and must still count exactly one.
  await write(`insert into letters (recipient, kind) select user_id, 'ALARM' from auth.sessions`)
  await soon(() => expect(listeners.every(({ heard }) => heard.length === 1)).toBe(true))
  sleeper.resume()
  // 1006 is what a client reports when the connection ended without a close frame, so the server
  // cut it off instead of saying goodbye. A paused socket would not notice the end, hence the
  // `resume` before.
  expect(await closing(sleeper)).toBe(1006)
})
