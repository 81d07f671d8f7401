const TIMEOUT_MS = 10_000

/** Where the device is; rejects when it cannot or may not tell. */
export const getCurrentCoordinates = () =>
  new Promise<Pick<GeolocationCoordinates, 'latitude' | 'longitude'>>((resolve, reject) => {
    if (!navigator.geolocation) {
      reject(new Error('Geolocation is not available in this browser.'))
      return
    }
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(coords),
      ({ message }) => reject(new Error(message || 'Unable to determine your location.')),
      { enableHighAccuracy: true, timeout: TIMEOUT_MS },
    )
  })
