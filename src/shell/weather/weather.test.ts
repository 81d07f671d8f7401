import { afterEach, expect, test, vi } from 'vitest'
import { weatherService } from './weatherService'
import { compassPoint, formatTemperature, weatherCategory } from './weatherSnapshot'

afterEach(() => vi.unstubAllGlobals())

/** Stands in for both public services. */
function answer(forecast: () => Response | Promise<Response>) {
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
  expect(first.data).toMatchObject({ cityName: 'Safaga', temperature: 21.5, humidity: null })
  expect([...asked[1]!.searchParams.keys()]).toEqual([
    'latitude',
    'longitude',
    'current',
    'daily',
    'timezone',
    'forecast_days',
  ])
  expect(await weatherService.getWeatherForCoordinates(30.0449, 31.2357)).toEqual(first)
  expect(asked).toHaveLength(2)
  await weatherService.getWeatherForCoordinates(30.0449, 31.2357, { forceRefresh: true })
  expect(asked).toHaveLength(4)
})

test('whatever a service answers, only figures and words get through', async () => {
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
