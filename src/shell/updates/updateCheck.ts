/*
 * Keeps one update status for the whole application in module variables, which components read
 * through useUpdateStatus. It starts from what the device kept; checkForUpdates then asks the
 * service, replaces the state and announces it. startUpdateChecks decides when to ask. A failed
 * check leaves the last status in place.
 */
import { Capacitor } from '@capacitor/core'
import { useSyncExternalStore } from 'react'
import { APP_VERSION } from '@/core/appVersion'
import { createAnnouncer } from '@/core/createAnnouncer'
import { keepOnDevice, readFromDevice } from '@/core/deviceStorage'
import { updatePlatform, updateService, type UpdateStatus } from './updateService'

const STATE_KEY = 'norva_site_safety_update_state'
const UPDATE_CHECK_INTERVAL_MS = 6 * 60 * 60_000
const UPDATE_CHECK_MIN_GAP_MS = 60_000

interface UpdateCheckState {
  status: UpdateStatus | null
  checking: boolean
  lastError: string | null
  offline: boolean
}

/** What the last check found, unless another version of the application asked. */
export function readStoredUpdateStatus(): UpdateStatus | null {
  try {
    const stored = JSON.parse(readFromDevice(STATE_KEY) ?? 'null') as UpdateStatus | null
    return stored?.installedVersion === APP_VERSION ? stored : null
  } catch {
    return null
  }
}

let state: UpdateCheckState = {
  status: readStoredUpdateStatus(),
  checking: false,
  lastError: null,
  offline: false,
}
let lastStart = 0
const { subscribe, announce } = createAnnouncer()

function setUpdateCheckState(changes: Partial<UpdateCheckState>) {
  // Needs a new object for each change: useSyncExternalStore compares snapshots by identity and
  // would not render again for a mutated one.
  state = { ...state, ...changes }
  announce()
}

export const useUpdateStatus = () => useSyncExternalStore(subscribe, () => state)

/** Asks whether there is a newer version: at most once a minute, unless somebody wants to know now. */
export async function checkForUpdates(force = false): Promise<void> {
  // A running check turns away even a forced call. The gap counts from the start of the last check
  // and holds only for unforced calls.
  if (state.checking || (!force && Date.now() - lastStart < UPDATE_CHECK_MIN_GAP_MS)) return
  lastStart = Date.now()
  setUpdateCheckState({ checking: true })
  const { data, message } = await updateService.getStatus(APP_VERSION, updatePlatform)
  if (data) {
    keepOnDevice(STATE_KEY, JSON.stringify(data))
    setUpdateCheckState({ status: data, checking: false, lastError: null, offline: false })
  } else {
    // A failure without a message is kept as an empty text, so that it still differs from null.
    setUpdateCheckState({ checking: false, lastError: message ?? '', offline: !navigator.onLine })
  }
}

/** Checks now, every few hours, and whenever somebody comes back to the application. Answers how to stop. */
export function startUpdateChecks(): () => void {
  // Takes no arguments, so nothing that a timer or listener passes on can count as `force`.
  const check = () => void checkForUpdates()
  const checkWhenSeen = () => {
    if (document.visibilityState === 'visible') check()
  }
  void checkForUpdates(true)
  const timer = setInterval(check, UPDATE_CHECK_INTERVAL_MS)
  document.addEventListener('visibilitychange', checkWhenSeen)
  window.addEventListener('online', checkWhenSeen)
  // The plugin is loaded only in a native shell; if that fails, the promise gives undefined and
  // there is no listener to remove.
  const resuming = Capacitor.isNativePlatform()
    ? import('@capacitor/app').then(({ App }) => App.addListener('resume', check)).catch(() => undefined)
    : undefined
  return () => {
    clearInterval(timer)
    document.removeEventListener('visibilitychange', checkWhenSeen)
    window.removeEventListener('online', checkWhenSeen)
    // Stopping may come before the plugin has loaded; the listener is then removed as soon as it
    // exists.
    void resuming?.then((listener) => listener?.remove())
  }
}
