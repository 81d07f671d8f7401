import { accountHere } from './authService'

const NOTHING = { search: '', top: 0, openId: null as string | null }

/** What the browser's history knows of this visit to a page. The next person who signs in finds nothing of it. */
export function readVisit(): typeof NOTHING {
  const visit = window.history.state?.visit
  return visit && visit.account === accountHere() ? visit : NOTHING
}

export function keepVisit(changes: Partial<typeof NOTHING>) {
  const visit = { ...readVisit(), ...changes, account: accountHere() }
  try {
    window.history.replaceState({ ...window.history.state, visit }, '')
  } catch {
    // A key that is held down asks more often than some browsers allow.
  }
}
