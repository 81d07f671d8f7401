import { answer } from '../shared/answer.ts'
import { callForPerson, Refusal } from '../shared/backend.ts'
import type { Handler, Settings } from '../shared/settings.ts'
import { type Period, readTimeAttendance, readTimePeople, readTimeSites } from '../shared/timeLink.ts'

interface Wish extends Period {
  mode: string
}

interface Integration {
  siteMap: { timeSiteName: string; projectId: string | null }[]
}

type Read = (
  settings: Settings,
  organization: string,
  request: Request,
  period: Period,
) => Promise<object | null>

const READINGS: Record<string, Read> = {
  test: async (settings, organization) => ({ sites: (await readTimeSites(settings, organization)).length }),
  sites: async (settings, organization, request) => {
    const [sites, { siteMap }] = await Promise.all([
      readTimeSites(settings, organization),
      callForPerson<Integration>(request, settings, 'get_norva_site_safety_time_integration', {}),
    ])
    const projects = new Map(siteMap.map(({ timeSiteName, projectId }) => [timeSiteName, projectId]))
    return { sites: sites.map((site) => ({ ...site, projectId: projects.get(site.name) ?? null })) }
  },
  all: async (settings, organization, _, period) => {
    await readTimePeople(settings, organization)
    await readTimeAttendance(settings, organization, period)
    return null
  },
  workers: async (settings, organization) => {
    await readTimePeople(settings, organization)
    return null
  },
  attendance: async (settings, organization, _, period) => {
    await readTimeAttendance(settings, organization, period)
    return null
  },
}

/** Asks the NORVA Time that an organisation has linked, and brings in what it knows. */
export const handler: Handler = (request, settings) =>
  answer<Wish>(request, async ({ mode = '', since, until }) => {
    if (!Object.hasOwn(READINGS, mode)) throw new Refusal('INVALID DATA')
    const organization = await callForPerson<string>(
      request,
      settings,
      'begin_norva_site_safety_time_reading',
      { p_mode: mode },
    )
    return READINGS[mode]!(settings, organization, request, { since, until })
  })
