/*
 * Finds the weather for a pair of coordinates and reports failures as a result instead of
 * throwing. A call tries the cache on the device first, then asks for the name of the place, then
 * for the forecast. Both answers are checked field by field and merged into one snapshot, which is
 * stored before it is returned. A failed place lookup costs only the names, whereas a failed
 * forecast fails the call.
 */
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { PLACES_URL, WEATHER_URL } from '../outsideServices'
import { cacheKeyFor, readWeatherCache, writeWeatherCache } from './weatherCache'
import type { WeatherSnapshot } from './weatherSnapshot'

const CURRENT =
  'temperature_2m,relative_humidity_2m,apparent_temperature,weather_code,wind_speed_10m,wind_direction_10m'
const DAILY = 'temperature_2m_max,temperature_2m_min,uv_index_max,sunrise,sunset'

/** Nothing here is certain: on some networks a sign-in page answers for everybody. */
interface Forecast {
  current?: Record<string, unknown> | null
  /** One value a day. */
  daily?: Record<string, unknown[] | undefined> | null
}

type Place = Partial<Record<'city' | 'locality' | 'principalSubdivision' | 'countryName', unknown>>

type PlaceName = Pick<WeatherSnapshot, 'cityName' | 'country'>

/**
 * Applies to each request separately. The two run one after the other, so a load can wait up to
 * about 20 seconds.
 */
const PATIENCE_MS = 10_000

function ask(service: string, query: Record<string, string | number>) {
  const parameters = new URLSearchParams(Object.entries(query).map(([name, value]) => [name, String(value)]))
  return fetch(`${service}?${parameters}`, { signal: AbortSignal.timeout(PATIENCE_MS) })
}

const numberOf = (value: unknown) => (typeof value === 'number' ? value : null)
/**
 * An empty string becomes null as well, so that the ?? chain in findPlace moves on: a city of ''
 * with the locality 'Safaga' gives 'Safaga'.
 */
const textOf = (value: unknown) => (typeof value === 'string' && value) || null

async function findPlace(latitude: number, longitude: number): Promise<PlaceName> {
  try {
    const response = await ask(PLACES_URL, { latitude, longitude, localityLanguage: 'en' })
    const place: Place = response.ok ? await response.json() : {}
    return {
      cityName: textOf(place.city) ?? textOf(place.locality) ?? textOf(place.principalSubdivision),
      country: textOf(place.countryName),
    }
  } catch {
    // Names are optional in a snapshot, so the forecast is still asked for without them.
    return { cityName: null, country: null }
  }
}

/**
 * The query asks for one forecast day, so index 0 of each daily list is the only day there is.
 */
const toSnapshot = ({ current, daily }: Forecast, place: PlaceName): WeatherSnapshot => ({
  ...place,
  temperature: numberOf(current?.temperature_2m),
  feelsLike: numberOf(current?.apparent_temperature),
  humidity: numberOf(current?.relative_humidity_2m),
  weatherCode: numberOf(current?.weather_code),
  windSpeed: numberOf(current?.wind_speed_10m),
  windDirection: numberOf(current?.wind_direction_10m),
  tempMax: numberOf(daily?.temperature_2m_max?.[0]),
  tempMin: numberOf(daily?.temperature_2m_min?.[0]),
  uvIndex: numberOf(daily?.uv_index_max?.[0]),
  sunrise: textOf(daily?.sunrise?.[0]),
  sunset: textOf(daily?.sunset?.[0]),
  fetchedAt: new Date().toISOString(),
})

/** Asks two public services, not the backend. What they answer is kept for half an hour. */
class WeatherService {
  async getWeatherForCoordinates(
    latitude: number,
    longitude: number,
    { forceRefresh = false } = {},
  ): Promise<ServiceResult<WeatherSnapshot>> {
    const key = cacheKeyFor(latitude, longitude)
    const known = forceRefresh ? null : readWeatherCache(key)
    if (known) return ok(known)
    const place = await findPlace(latitude, longitude)
    try {
      const query = {
        latitude,
        longitude,
        current: CURRENT,
        daily: DAILY,
        timezone: 'auto',
        forecast_days: 1,
      }
      const response = await ask(WEATHER_URL, query)
      if (!response.ok) return fail('Unable to load weather data.')
      const snapshot = toSnapshot((await response.json()) as Forecast, place)
      // Reached only after a successful answer, so a failed refresh leaves the earlier entry in
      // place.
      writeWeatherCache(key, snapshot)
      return ok(snapshot)
    } catch (error) {
      // Network errors, timeouts and unreadable bodies end here with their own message, or with
      // the fixed text if that is empty.
      return fail((error instanceof Error && error.message) || 'Weather service unavailable.')
    }
  }
}

export const weatherService = new WeatherService()
