import { whenIdle } from '@/ui/whenIdle'

/** How many fetches somebody is waiting for. */
let awaited = 0
let isFetchingLater = false
const later: (() => Promise<void>)[] = []

function goOn() {
  if (later.length === 0) return
  whenIdle(async () => {
    if (awaited > 0 || isFetchingLater) return
    isFetchingLater = true
    await later.shift()?.()
    isFetchingLater = false
    goOn()
  })
}

/** Fetches what somebody is waiting for, such as a page, its texts and its records. */
export async function fetchNow<T>(load: () => Promise<T>): Promise<T> {
  awaited += 1
  try {
    return await load()
  } finally {
    awaited -= 1
    goOn()
  }
}

/**
 * Fetches what nobody has asked for yet, one after the other: each begins when the page has shown itself and all that
 * somebody waits for is there.
 */
export const fetchLater = <T>(load: () => Promise<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    later.push(() => load().then(resolve, reject))
    goOn()
  })
