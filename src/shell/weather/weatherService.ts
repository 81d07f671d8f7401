import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { PLACES_URL, WEATHER_URL } from '../outsideServices'
import { cacheKeyFor, readWeatherCache, writeWeatherCache } from './weatherCache'
import type { WeatherSnapshot } from './weatherSnapshot'

const CURRENT =
  'temperature_2m,relative_humidity_2m,apparent_temperature,weather_code,wind_speed_10m,wind_direction_10m'
const DAILY = 'temperature_2m_max,temperature_2m_min,uv_index_max,sunrise,sunset'

interface Forecast {
  current?: Record<string, number | undefined>
  daily?: {
    temperature_2m_max?: number[]
    temperature_2m_min?: number[]
    uv_index_max?: number[]
    sunrise?: string[]
    sunset?: string[]
  }
}

interface Place {
  city?: string
  locality?: string
  principalSubdivision?: string
  countryName?: string
}

type PlaceName = Pick<WeatherSnapshot, 'cityName' | 'country'>

const addressOf = (service: string, query: Record<string, string | number>) =>
  `${service}?${new URLSearchParams(Object.entries(query).map(([name, value]) => [name, String(value)]))}`

async function findPlace(latitude: number, longitude: number): Promise<PlaceName> {
  try {
    const query = { latitude, longitude, localityLanguage: 'en' }
    const response = await fetch(addressOf(PLACES_URL, query))
    const place: Place = response.ok ? await response.json() : {}
    return {
      cityName: place.city || place.locality || place.principalSubdivision || null,
      country: place.countryName || null,
    }
  } catch {
    return { cityName: null, country: null }
  }
}

const toSnapshot = ({ current = {}, daily = {} }: Forecast, place: PlaceName): WeatherSnapshot => ({
  ...place,
  temperature: current.temperature_2m ?? null,
  feelsLike: current.apparent_temperature ?? null,
  humidity: current.relative_humidity_2m ?? null,
  weatherCode: current.weather_code ?? null,
  windSpeed: current.wind_speed_10m ?? null,
  windDirection: current.wind_direction_10m ?? null,
  tempMax: daily.temperature_2m_max?.[0] ?? null,
  tempMin: daily.temperature_2m_min?.[0] ?? null,
  uvIndex: daily.uv_index_max?.[0] ?? null,
  sunrise: daily.sunrise?.[0] ?? null,
  sunset: daily.sunset?.[0] ?? null,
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
      const response = await fetch(addressOf(WEATHER_URL, query))
      if (!response.ok) return fail('Unable to load weather data.')
      const snapshot = toSnapshot((await response.json()) as Forecast, place)
      writeWeatherCache(key, snapshot)
      return ok(snapshot)
    } catch (error) {
      return fail((error instanceof Error && error.message) || 'Weather service unavailable.')
    }
  }
}

export const weatherService = new WeatherService()
