/*
 * Checks the order of fetches, with loads that end only when the test ends them. Awaited ones
 * start at once, even side by side; the others wait until none of those is running.
 */
import { expect, test } from 'vitest'
import { fetchLater, fetchNow } from './fetching'

/**
 * Long enough for a waiting fetch to start wrongly, which the checks after it would then show.
 */
const pause = () => new Promise((resolve) => setTimeout(resolve, 200))

test('what nobody has asked for waits until everything else is there, and comes one after the other', async () => {
  const started: string[] = []
  const ends: Record<string, () => void> = {}
  const fetching = (name: string) => () => {
    started.push(name)
    return new Promise<void>((resolve) => (ends[name] = resolve))
  }

  void fetchLater(fetching('weather'))
  void fetchLater(fetching('texts'))
  void fetchNow(fetching('page'))
  await pause()
  expect(started).toEqual(['page'])

  void fetchNow(fetching('records'))
  ends.page!()
  await pause()
  expect(started).toEqual(['page', 'records'])

  ends.records!()
  await expect.poll(() => started).toEqual(['page', 'records', 'weather'])
  // Asked before the weather ends, so the texts stay queued behind it.
  void fetchNow(fetching('next page'))
  ends.weather!()
  await pause()
  expect(started).toEqual(['page', 'records', 'weather', 'next page'])

  ends['next page']!()
  await expect.poll(() => started.at(-1)).toBe('texts')
  ends.texts!()
})
