import { backendService } from '@/core/backendService'

/** The state of the link. The key itself never comes back. */
export interface TimeIntegrationStatus {
  configured: boolean
  enabled: boolean
  /** The key's last characters. */
  keyHint: string | null
  baseUrl: string | null
  lastSyncedAt: string | null
  /** What the last reading of each kind brought. */
  lastSummary: {
    workers?: { fetched: number; created: number; linked: number; updated: number }
    attendance?: { people: number; days: number }
    /** Entries of man-hours. */
    created?: number
    updated?: number
  } | null
  siteMap: { timeSiteName: string; projectId: string | null }[]
}

export interface TimeSite {
  name: string
  active: boolean
  projectId: string | null
}

export interface OnSitePerson {
  personKey: string
  name: string
  workerType: 'EMPLOYEE' | 'SITE_WORKER'
  site: string | null
  firstIn: string | null
  lastOut: string | null
  onSiteNow: boolean
}

export type SyncMode = 'all' | 'workers' | 'attendance'

const settings = backendService({ unavailable: 'Service unavailable.', dropsStage: true })
const product = backendService({ unavailable: 'Sync failed.', unconfirmed: 'Sync failed.' })
const attendance = backendService({ unavailable: 'Unavailable.' })

/** The link to NORVA Time, which knows who is on site. The backend alone talks to it. */
class TimeLinkRepository {
  getTimeIntegration() {
    return settings.call<TimeIntegrationStatus>('get_norva_site_safety_time_integration')
  }

  /** Without an address, the backend's own holds. */
  setTimeIntegration(apiKey: string, baseUrl: string) {
    return settings.act('set_norva_site_safety_time_integration', {
      p_api_key: apiKey,
      p_base_url: baseUrl || null,
    })
  }

  disableTimeIntegration() {
    return settings.act('disable_norva_site_safety_time_integration', {})
  }

  mapTimeSite(timeSiteName: string, projectId: string | null) {
    return settings.act('map_norva_site_safety_time_site', {
      p_time_site_name: timeSiteName,
      p_project_id: projectId,
      p_site_id: null,
    })
  }

  test() {
    return product.invoke<{ sites: number }>('sync-norva-time', { mode: 'test' })
  }

  sites() {
    return product.invoke<{ sites: TimeSite[] }>('sync-norva-time', { mode: 'sites' })
  }

  /** Without a period, of the last two days. */
  sync(mode: SyncMode, since?: string, until?: string) {
    return product.invoke('sync-norva-time', { mode, ...(since && { since }), ...(until && { until }) })
  }

  /** Who was on site on a day, without one today; of one project or all. */
  onSite(date?: string, projectId?: string | null) {
    return attendance.call<{ people: OnSitePerson[] } | null>('list_norva_site_safety_time_attendance', {
      p_date: date ?? null,
      p_project_id: projectId ?? null,
    })
  }
}

export const timeLinkRepository = new TimeLinkRepository()
