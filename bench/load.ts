import { createClient, type SupabaseClient } from '@supabase/supabase-js'
import ws from 'ws'
import type { StartedApplication } from '../tests/startApplication'
import type { Measure } from './measure'

const PEOPLE = 50
/** How often each of them acts, in milliseconds. */
const PACE = 2000
const MEASURED_ACTS = 500

/** What people do all day, as the application asks it of the backend. */
const ACTS: ((device: SupabaseClient) => PromiseLike<{ error: Error | null }>[])[] = [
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

/** Whether a company's staff can work at the same time, and how much each costs the others. */
export async function measureLoad({ address, password }: StartedApplication): Promise<Measure[]> {
  const failures: string[] = []

  async function signIn(account: string) {
    const device = createClient(address, 'sb_publishable_bench', {
      auth: { persistSession: false, autoRefreshToken: false },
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

  /** How long an act takes when these people act without a pause. */
  async function timeOfAct(devices: SupabaseClient[]) {
    const started = performance.now()
    let begun = 0
    async function work(device: SupabaseClient) {
      while (begun < MEASURED_ACTS) {
        begun += 1
        const answers = await Promise.all(ACTS[begun % ACTS.length]!(device))
        failures.push(...answers.flatMap(({ error }) => error?.message ?? []))
      }
    }
    await Promise.all(devices.map(work))
    return (performance.now() - started) / MEASURED_ACTS
  }

  const first = await signIn(ACCOUNTS[0]!)
  // The first acts are slower, until the engine has made its code quick.
  await timeOfAct([first])
  const alone = await timeOfAct([first])
  const devices = [first]
  while (devices.length < PEOPLE) devices.push(await signIn(ACCOUNTS[devices.length % ACCOUNTS.length]!))
  const together = await timeOfAct(devices)
  await Promise.all(devices.map((device) => device.removeAllChannels()))

  return [
    { what: 'an act of one person alone', measured: alone, unit: 'ms' },
    {
      what: `an act while ${PEOPLE} people work`,
      measured: together,
      unit: 'ms',
      budget: PACE / PEOPLE,
      cause: `when each acts every ${PACE / 1000} s, they wait for each other`,
    },
    { what: 'among them against alone', measured: together / alone, unit: 'times', budget: 1.5 },
    { what: 'what failed', measured: failures.length, unit: 'requests', budget: 0, cause: failures[0] },
  ]
}
