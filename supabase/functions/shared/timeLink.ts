import { callForProject, Refusal } from './backend.ts'
import { fetchOutside } from './fetchOutside.ts'
import { need, type Settings } from './settings.ts'

// NORVA Time answers JSON under its project's address, to whoever shows a key in `x-api-key`:
//   /functions/v1/attendance-api/sites       {items: [{name, active}]}
//   /functions/v1/attendance-api/people      {items: [{id, name, type, code, jobTitle, employer, site}]}
//   /functions/v1/attendance-api/clockings   {items: [{id, personId, name, type, site, clockIn, clockOut}]}, of those who
//                                            came or left between `since` and `until`
// `type` is EMPLOYEE or SITE_WORKER. What is long comes in pages: `next` is what to ask for as `page`.

interface Link {
  key: string
  /** Without one, the settings' address holds. */
  address: string | null
}

type Item = Record<string, unknown>

export interface Period {
  since?: string
  until?: string
}

const MOST_PAGES = 200

const DAY = 24 * 60 * 60 * 1000

const isText = (value: unknown): value is string => typeof value === 'string' && value.trim() !== ''

const momentIn = (value: unknown) => (isText(value) ? Date.parse(value) : Number.NaN)

const textIn = (value: unknown) => (isText(value) ? value.trim() : null)

const typeOf = ({ type }: Item) => (type === 'EMPLOYEE' ? 'EMPLOYEE' : 'SITE_WORKER')

async function askPage(settings: Settings, { key, address }: Link, path: string): Promise<Item> {
  const request = {
    headers: { 'x-api-key': key },
    redirect: 'error',
    signal: AbortSignal.timeout(30_000),
  } as const
  const whole = `${address ?? need(settings, 'NORVA_TIME_URL')}/functions/v1/attendance-api/${path}`
  // What it says of a failure could repeat the key.
  const response = await (address ? fetchOutside : fetch)(whole, request).catch((error: unknown) => {
    throw error instanceof Refusal ? error : new Refusal('NORVA TIME DID NOT ANSWER')
  })
  if (response.status === 401 || response.status === 403) {
    throw new Refusal('NORVA TIME DOES NOT ACCEPT THE API KEY')
  }
  const answer: unknown = response.ok ? await response.json().catch(() => null) : null
  if (typeof answer !== 'object' || answer === null) throw new Refusal('NORVA TIME DID NOT ANSWER')
  return answer as Item
}

async function askAll(settings: Settings, organization: string, what: string, about: Period = {}) {
  const link = await callForProject<Link | null>(settings, 'open_norva_site_safety_time_link', {
    p_organization_id: organization,
  })
  if (!link) throw new Refusal('NORVA TIME IS NOT CONNECTED')
  const found: Item[] = []
  const query = new URLSearchParams({ ...about })
  for (let page = 0; page < MOST_PAGES; page++) {
    const { items, next } = await askPage(settings, link, `${what}?${query}`)
    if (!Array.isArray(items)) throw new Refusal('NORVA TIME DID NOT ANSWER')
    found.push(...items.map(Object))
    if (!next) return found
    query.set('page', String(next))
  }
  throw new Error('NORVA Time has more and more pages.')
}

/** What can be read of a list. One of which nothing can be read would pass for an empty one, and nobody would be on site. */
function readableOf(items: Item[], isReadable: (item: Item) => boolean): Item[] {
  const readable = items.filter(isReadable)
  if (items.length > 0 && readable.length === 0) throw new Refusal('NORVA TIME DID NOT ANSWER')
  return readable
}

export async function readTimeSites(settings: Settings, organization: string) {
  const sites = await askAll(settings, organization, 'sites')
  return readableOf(sites, ({ name }) => isText(name)).map(({ name, active }) => ({
    name: String(name).trim(),
    active: active !== false,
  }))
}

/** Brings workers and employees into the register. */
export async function readTimePeople(settings: Settings, organization: string): Promise<void> {
  const people = await askAll(settings, organization, 'people')
  await callForProject(settings, 'keep_norva_site_safety_time_people', {
    p_organization_id: organization,
    p_people: readableOf(people, ({ id, name }) => isText(id) && isText(name)).map((person) => ({
      person_key: person.id,
      name: textIn(person.name),
      worker_type: typeOf(person),
      worker_code: textIn(person.code),
      job_title: textIn(person.jobTitle),
      employer_name: textIn(person.employer),
      site: textIn(person.site),
    })),
  })
}

/** Brings in who was on site in a period, without one in the last two days. */
export async function readTimeAttendance(
  settings: Settings,
  organization: string,
  { since, until }: Period = {},
): Promise<void> {
  const end = until ? new Date(until) : new Date()
  const start = since ? new Date(since) : new Date(end.getTime() - 2 * DAY)
  if (!(start <= end)) throw new Refusal('A VALID PERIOD IS REQUIRED')
  const clockings = await askAll(settings, organization, 'clockings', {
    since: start.toISOString(),
    until: end.toISOString(),
  })
  await callForProject(settings, 'keep_norva_site_safety_time_attendance', {
    p_organization_id: organization,
    p_clockings: readableOf(
      clockings,
      ({ id, personId, name, clockIn }) =>
        isText(id) && isText(personId) && isText(name) && !Number.isNaN(momentIn(clockIn)),
    ).map((clocking) => ({
      clocking_key: clocking.id,
      person_key: clocking.personId,
      name: textIn(clocking.name),
      worker_type: typeOf(clocking),
      site: textIn(clocking.site),
      clocked_in_at: clocking.clockIn,
      // An end before its beginning is none: he may still be there.
      clocked_out_at: momentIn(clocking.clockOut) >= momentIn(clocking.clockIn) ? clocking.clockOut : null,
    })),
    p_until: end.toISOString(),
  })
}
