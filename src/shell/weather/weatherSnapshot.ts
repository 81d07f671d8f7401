/*
 * Defines the snapshot that the weather code passes around, and turns its figures into a category,
 * an icon, a compass point or a temperature text. Null means that a figure was not delivered, and
 * the functions here answer it with 'unknown' or a dash.
 */
import type { LucideIcon } from 'lucide-react'
import {
  Cloud,
  CloudDrizzle,
  CloudFog,
  CloudLightning,
  CloudRain,
  CloudSnow,
  CloudSun,
  Sun,
} from 'lucide-react'

export interface WeatherSnapshot {
  cityName: string | null
  country: string | null
  temperature: number | null
  feelsLike: number | null
  humidity: number | null
  weatherCode: number | null
  windSpeed: number | null
  windDirection: number | null
  tempMax: number | null
  tempMin: number | null
  uvIndex: number | null
  sunrise: string | null
  sunset: string | null
  fetchedAt: string
}

/** By the codes in which the world's weather services agree. */
const CATEGORY_CODES = {
  clear: [0],
  'partly-cloudy': [1, 2],
  cloudy: [3],
  fog: [45, 48],
  drizzle: [51, 53, 55, 56, 57],
  rain: [61, 63, 65, 66, 67, 80, 81, 82],
  snow: [71, 73, 75, 77, 85, 86],
  thunderstorm: [95, 96, 99],
}

export type WeatherCategory = keyof typeof CATEGORY_CODES | 'unknown'

/**
 * The Record type demands an icon for each category, so a new category without one does not
 * compile.
 */
export const WEATHER_ICONS: Record<WeatherCategory, LucideIcon> = {
  clear: Sun,
  'partly-cloudy': CloudSun,
  cloudy: Cloud,
  fog: CloudFog,
  drizzle: CloudDrizzle,
  rain: CloudRain,
  snow: CloudSnow,
  thunderstorm: CloudLightning,
  unknown: Cloud,
}

export function weatherCategory(code: number | null): WeatherCategory {
  const found = Object.entries(CATEGORY_CODES).find(([, codes]) => code !== null && codes.includes(code))
  return (found?.[0] ?? 'unknown') as WeatherCategory
}

/**
 * Clockwise from north in steps of 22.5 degrees; compassPoint uses the position as its index.
 */
const POINTS = 'N NNE NE ENE E ESE SE SSE S SSW SW WSW W WNW NW NNW'.split(' ')

/**
 * The remainder closes the circle: 350 / 22.5 is about 15.6, rounds to 16 and becomes 0, which is
 * N.
 */
export const compassPoint = (degrees: number | null) =>
  degrees === null ? '—' : (POINTS[Math.round(degrees / 22.5) % 16] ?? '—')

export const formatTemperature = (value: number | null) => (value === null ? '—' : `${Math.round(value)}°`)
