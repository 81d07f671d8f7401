import { useCallback, useEffect, useRef, useState } from 'react'
import { getCurrentCoordinates } from './getCurrentCoordinates'
import { weatherService } from './weatherService'
import type { WeatherSnapshot } from './weatherSnapshot'

interface Weather {
  status: 'loading' | 'ready' | 'error' | 'no-location'
  data: WeatherSnapshot | null
}

async function findWeather(forceRefresh: boolean): Promise<Partial<Weather>> {
  try {
    const { latitude, longitude } = await getCurrentCoordinates()
    const weather = await weatherService.getWeatherForCoordinates(latitude, longitude, { forceRefresh })
    return weather.success ? { status: 'ready', data: weather.data } : { status: 'error' }
  } catch {
    return { status: 'no-location' }
  }
}

/** The weather where the device is: loaded once, and again when somebody asks for it. */
export function useWeather() {
  const [weather, setWeather] = useState<Weather>({ status: 'loading', data: null })
  const isShown = useRef(false)

  const load = useCallback(async (forceRefresh: boolean) => {
    const found = await findWeather(forceRefresh)
    if (isShown.current) setWeather((before) => ({ ...before, ...found }))
  }, [])

  useEffect(() => {
    isShown.current = true
    void load(false)
    return () => {
      isShown.current = false
    }
  }, [load])

  function refresh() {
    setWeather((before) => ({ ...before, status: 'loading' }))
    void load(true)
  }

  return { ...weather, refresh }
}
