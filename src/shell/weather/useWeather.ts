import { useCallback, useEffect, useRef, useState } from 'react'
import { useInSight } from '@/core/useSeenAgain'
import { getCurrentCoordinates } from './getCurrentCoordinates'
import { weatherService } from './weatherService'
import type { WeatherSnapshot } from './weatherSnapshot'

type Place = Awaited<ReturnType<typeof getCurrentCoordinates>>

interface Weather {
  status: 'loading' | 'ready' | 'error' | 'no-location'
  data: WeatherSnapshot | null
  /** Where the device was when somebody last let it tell. */
  place?: Place
}

async function findWeather(forceRefresh: boolean, known?: Place): Promise<Partial<Weather>> {
  try {
    const place = known ?? (await getCurrentCoordinates())
    const { latitude, longitude } = place
    const weather = await weatherService.getWeatherForCoordinates(latitude, longitude, { forceRefresh })
    return weather.success ? { status: 'ready', data: weather.data, place } : { status: 'error', place }
  } catch {
    return { status: 'no-location' }
  }
}

/** The weather where the device is: loaded once, again when somebody asks for it, and there each half hour while it is in sight. */
export function useWeather() {
  const [weather, setWeather] = useState<Weather>({ status: 'loading', data: null })
  const isShown = useRef(false)

  const load = useCallback(async (forceRefresh: boolean, known?: Place) => {
    const found = await findWeather(forceRefresh, known)
    if (isShown.current) setWeather((before) => ({ ...before, ...found }))
  }, [])

  useEffect(() => {
    isShown.current = true
    void load(false)
    return () => {
      isShown.current = false
    }
  }, [load])

  const { status, data, place } = weather
  useInSight(async () => {
    // Whoever hides where they are is not asked again. What is younger than half an hour is on the device.
    if (place && status !== 'no-location') await load(false, place)
    return true
  })

  function refresh() {
    setWeather((before) => ({ ...before, status: 'loading' }))
    void load(true)
  }

  return { status, data, refresh }
}
