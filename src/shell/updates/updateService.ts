import { Capacitor } from '@capacitor/core'
import { backendService } from '@/core/backendService'

export type UpdatePlatform = 'WEB' | 'ANDROID' | 'WINDOWS'

export interface UpdateStatus {
  updateAvailable: boolean
  /** The installed version may not be used any longer. */
  mandatory: boolean
  latest: {
    version: string
    summaryEn: string
    summaryAr: string
    notesEn: string
    notesAr: string
    publishedAt: string
    releaseType: 'PATCH' | 'MINOR' | 'MAJOR' | 'SECURITY'
  } | null
  downloadUrl: string | null
  installedVersion: string
  checkedAt: string
}

/** The same pages run in browsers, in the phone's shell and in the desktop's. */
export function detectUpdatePlatform(protocol: string, phonePlatform: string): UpdatePlatform {
  if (phonePlatform === 'android') return 'ANDROID'
  return protocol === 'app:' ? 'WINDOWS' : 'WEB'
}

export const updatePlatform = detectUpdatePlatform(window.location.protocol, Capacitor.getPlatform())

const backend = backendService({ unavailable: 'Update check failed.' })

class UpdateService {
  getStatus(installedVersion: string, platform: UpdatePlatform) {
    return backend.call<UpdateStatus | null>(
      'get_norva_site_safety_update_status',
      { p_installed_version: installedVersion, p_platform: platform },
      { gives: (status) => status && { ...status, downloadUrl: status.downloadUrl ?? null } },
    )
  }
}

export const updateService = new UpdateService()

/** In a shell the page itself must stay. */
export function openDownloadUrl(url: string | null) {
  if (!url?.startsWith('https://')) return
  if (updatePlatform === 'WEB') window.location.assign(url)
  else window.open(url, '_blank', 'noopener')
}
