/*
 * Keeps a single weather snapshot on the device. There is one storage entry, so writing the
 * weather of another place replaces the earlier one.
 */
import { keepOnDevice, readFromDevice } from '@/core/deviceStorage'
import type { WeatherSnapshot } from './weatherSnapshot'

const CACHE_KEY = 'norva_projects_weather_cache'
const WEATHER_CACHE_TTL_MS = 30 * 60_000

interface Cached {
  key: string
  fetchedAt: number
  data: WeatherSnapshot
}

/** Positions within about a kilometre share their weather. */
export const cacheKeyFor = (latitude: number, longitude: number) =>
  `coords:${latitude.toFixed(2)}|${longitude.toFixed(2)}`

export function readWeatherCache(key: string): WeatherSnapshot | null {
  try {
    const cached = JSON.parse(readFromDevice(CACHE_KEY) ?? 'null') as Cached | null
    // Without an entry the key comparison fails first, so no time is read from null. Exactly 30
    // minutes still counts as fresh.
    const isFresh = cached?.key === key && Date.now() - cached.fetchedAt <= WEATHER_CACHE_TTL_MS
    return isFresh ? cached.data : null
  } catch {
    // Text that cannot be parsed counts as nothing stored.
    return null
  }
}

export const writeWeatherCache = (key: string, data: WeatherSnapshot) =>
  keepOnDevice(CACHE_KEY, JSON.stringify({ key, fetchedAt: Date.now(), data } satisfies Cached))
