// Public services that the pages ask directly, without the backend. Any that take the same parameters will do.

export const WEATHER_URL: string =
  import.meta.env.VITE_WEATHER_URL || 'https://api.open-meteo.com/v1/forecast'

export const PLACES_URL: string =
  import.meta.env.VITE_PLACES_URL || 'https://api.bigdatacloud.net/data/reverse-geocode-client'
