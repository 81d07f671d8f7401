import { createClient, type SupabaseClient } from '@supabase/supabase-js'
import { setTimeout as wait } from 'node:timers/promises'
import ws from 'ws'
import type { StartedApplication } from '../tests/startApplication'
import type { Measure } from './measure'

const PEOPLE = 50
const PAUSE_MS = 2000
const ACTS_EACH = 30

/** What people do all day, as the application asks it of the backend. */
const ACTS: ((device: SupabaseClient) => PromiseLike<unknown>[])[] = [
  (device) => [
    device.rpc('get_norva_site_safety_dashboard'),
    device.rpc('get_norva_site_safety_dashboard_sections'),
    device.rpc('get_norva_site_safety_leading_indicators', { p_days: 30 }),
  ],
  (device) => [
    device.from('safety_tasks').select('*').order('created_at', { ascending: false }).limit(50),
    device.rpc('list_norva_site_safety_projects'),
  ],
  (device) => [
    device.rpc('create_norva_site_safety_task', {
      p_activity_key: 'EXCAVATION',
      p_title: 'Trench at gate 5',
      p_context: { depthM: 2 },
    }),
  ],
  (device) => [
    device.rpc('save_norva_site_safety_client', { p_id: null, p_fields: { name: crypto.randomUUID() } }),
  ],
  (device) => [
    device.from('notifications').select('id, body, data, created_at').is('read_at', null),
    device.rpc('list_norva_site_safety_people_identity'),
  ],
]

/** Those of the demonstration who may do all of it. */
const ACCOUNTS = ['owner', 'admin']

/** Whether a company's staff can work at the same time: fifty people, each acting every two seconds, for a minute. */
export async function measureLoad({ address, password }: StartedApplication): Promise<Measure[]> {
  const times: number[] = []
  const failures: string[] = []

  async function timed(...[input, init]: Parameters<typeof fetch>) {
    const started = performance.now()
    const response = await fetch(input, init)
    const text = await response.text()
    times.push(performance.now() - started)
    if (!response.ok) failures.push(text)
    return new Response(text || null, response)
  }

  async function signIn(account: string) {
    const device = createClient(address, 'sb_publishable_bench', {
      auth: { persistSession: false, autoRefreshToken: false },
      global: { fetch: timed },
      realtime: { transport: ws as never },
    })
    const { error } = await device.auth.signInWithPassword({ email: `${account}@demo.example`, password })
    if (error) throw error
    device
      .channel('alarm')
      .on('postgres_changes', { event: 'INSERT', schema: 'public', table: 'notifications' }, () => {})
      .subscribe()
    return device
  }

  async function work(device: SupabaseClient, person: number) {
    await wait((PAUSE_MS / PEOPLE) * person)
    for (let act = 0; act < ACTS_EACH; act += 1) {
      const next = wait(PAUSE_MS)
      await Promise.all(ACTS[(person + act) % ACTS.length]!(device)).catch(({ message }) =>
        failures.push(message),
      )
      await next
    }
  }

  const devices = []
  for (let person = 0; person < PEOPLE; person += 1) {
    devices.push(await signIn(ACCOUNTS[person % ACCOUNTS.length]!))
  }
  times.length = 0
  await Promise.all(devices.map(work))
  await Promise.all(devices.map((device) => device.removeAllChannels()))

  const slowest = times.toSorted((a, b) => a - b)
  const within = (share: number) => slowest[Math.floor(share * (slowest.length - 1))]!
  return [
    {
      what: `${PEOPLE} people at work: 95 of 100 answers come within`,
      measured: within(0.95),
      varies: [within(0.25), within(0.75)],
      unit: 'ms',
      budget: 250,
    },
    {
      what: `what failed of their ${times.length} requests`,
      measured: failures.length,
      unit: 'requests',
      budget: 0,
      cause: failures[0],
    },
  ]
}
