/*
 * Tests the weather code from the hook down to the formatters, with fetch and the geolocation of
 * the browser replaced. The stub records each requested address, so the tests can tell a cached
 * answer from a new one by counting requests. Fake timers carry the hook past the half hour for
 * which weather is kept.
 */
import { act, renderHook, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { useWeather } from './useWeather'
import { weatherService } from './weatherService'
import { compassPoint, formatTemperature, weatherCategory } from './weatherSnapshot'

afterEach(() => {
  // The next test must start with the real clock and without this one's stubs.
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** Stands in for both public services. */
function answer(forecast: () => Response | Promise<Response>) {
  // Addresses in the order of asking. An uncached load adds two, the place first and then the
  // forecast, which is why the forecast is asked[1].
  const asked: URL[] = []
  vi.stubGlobal('fetch', async (address: string) => {
    asked.push(new URL(address))
    return asked.at(-1)!.pathname.includes('geocode') ? Response.json({ locality: 'Safaga' }) : forecast()
  })
  return asked
}

test('half an hour’s weather serves everything within a kilometre, unless somebody wants it fresh', async () => {
  const asked = answer(() => Response.json({ current: { temperature_2m: 21.5 }, daily: {} }))
  const first = await weatherService.getWeatherForCoordinates(30.0412, 31.2391)
  // The stub sends no city, so the locality becomes the name, and the missing humidity becomes
  // null.
  expect(first.data).toMatchObject({ cityName: 'Safaga', temperature: 21.5, humidity: null })
  expect([...asked[1]!.searchParams.keys()]).toEqual([
    'latitude',
    'longitude',
    'current',
    'daily',
    'timezone',
    'forecast_days',
  ])
  // Both positions round to 30.04 and 31.24, so they share a cache key and the count stays at two.
  expect(await weatherService.getWeatherForCoordinates(30.0449, 31.2357)).toEqual(first)
  expect(asked).toHaveLength(2)
  // A forced refresh skips reading the cache and asks both services again: two and two make four.
  await weatherService.getWeatherForCoordinates(30.0449, 31.2357, { forceRefresh: true })
  expect(asked).toHaveLength(4)
})

test('a page that stays in sight shows the wind of this half hour, and asks once where the device is', async () => {
  // pop takes from the end, so the first forecast says 8 and the second 55.
  const winds = [55, 8]
  const asked = answer(() => Response.json({ current: { wind_speed_10m: winds.pop() }, daily: {} }))
  const getCurrentPosition = vi.fn((found) => found({ coords: { latitude: 27.1, longitude: 33.8 } }))
  vi.stubGlobal('navigator', { onLine: true, geolocation: { getCurrentPosition } })
  // The mocked clock also moves along with real time, so that the polling of waitFor goes on.
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const { result } = renderHook(() => useWeather())
  await waitFor(() => expect(result.current.data?.windSpeed).toBe(8))
  // After 29 minutes the stored weather still counts as fresh; two more minutes take it past the
  // limit of 30.
  await act(() => vi.advanceTimersByTimeAsync(29 * 60_000))
  expect(asked).toHaveLength(2)
  await act(() => vi.advanceTimersByTimeAsync(2 * 60_000))
  expect(result.current.data?.windSpeed).toBe(55)
  expect(getCurrentPosition).toHaveBeenCalledOnce()
})

test('whoever hides where they are is not asked again', async () => {
  const getCurrentPosition = vi.fn((_, refuse) => refuse({ message: 'User denied Geolocation' }))
  vi.stubGlobal('navigator', { onLine: true, geolocation: { getCurrentPosition } })
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const { result } = renderHook(() => useWeather())
  await waitFor(() => expect(result.current.status).toBe('no-location'))
  // Long enough for three half hours, yet the 'no-location' status keeps the hook from loading.
  await act(() => vi.advanceTimersByTimeAsync(90 * 60_000))
  expect(getCurrentPosition).toHaveBeenCalledOnce()
})

test('whatever a service answers, only figures and words get through', async () => {
  // Values of the wrong type become null one by one, while the valid code 2 beside them survives.
  answer(() =>
    Response.json({
      current: { temperature_2m: 'hot', humidity: {}, weather_code: 2 },
      daily: { uv_index_max: [{ high: 1 }], sunrise: 'soon', sunset: [null] },
    }),
  )
  const { data } = await weatherService.getWeatherForCoordinates(2, 2)
  expect(data).toMatchObject({ temperature: null, weatherCode: 2, uvIndex: null, sunset: null })
})

test.each([
  [() => new Response('', { status: 500 }), 'Unable to load weather data.'],
  [() => Promise.reject(new Error('Failed to fetch')), 'Failed to fetch'],
])('a service that fails is reported: %s', async (forecast, message) => {
  // The place lookup still succeeds here, so the failure comes from the forecast alone.
  answer(forecast)
  expect(await weatherService.getWeatherForCoordinates(1, 1)).toMatchObject({ success: false, message })
})

test.each([
  [compassPoint(350), 'N'],
  [compassPoint(11.25), 'NNE'],
  [compassPoint(348.75), 'N'],
  [compassPoint(null), '—'],
  [formatTemperature(21.5), '22°'],
  [formatTemperature(null), '—'],
  [weatherCategory(2), 'partly-cloudy'],
  [weatherCategory(4), 'unknown'],
  [weatherCategory(null), 'unknown'],
])('%s is %s', (shown, expected) => expect(shown).toBe(expected))
