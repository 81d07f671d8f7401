import { answer } from '../shared/answer.ts'
import { callForPerson, callForProject, Refusal } from '../shared/backend.ts'
import type { Handler } from '../shared/settings.ts'
import { type Period, readTimeAttendance, readTimePeople } from '../shared/timeLink.ts'

const DAY = 24 * 60 * 60 * 1000

/** Sums the attendance of a period to man-hours, which then wait for review. */
export const handler: Handler = (request, settings) =>
  answer<Period>(request, async ({ since = '', until = '' }) => {
    const [first, last] = [Date.parse(since), Date.parse(until)]
    if (!(first <= last)) throw new Refusal('A VALID PERIOD IS REQUIRED')
    const organization = await callForPerson<string>(
      request,
      settings,
      'begin_norva_site_safety_time_reading',
      { p_mode: 'man-hours' },
    )
    // Who employs whom is known of people, not of clockings.
    await readTimePeople(settings, organization)
    // Days begin with the organisation's country, wherever this was asked from: none may be read in part.
    await readTimeAttendance(settings, organization, {
      since: new Date(first - DAY).toISOString(),
      until: new Date(last + DAY).toISOString(),
    })
    return callForProject(settings, 'keep_norva_site_safety_time_hours', {
      p_organization_id: organization,
      p_since: since,
      p_until: until,
    })
  })
