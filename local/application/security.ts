import { PLACES_URL, WEATHER_URL } from '../../src/shell/outsideServices.ts'

const OUTSIDE_SERVICES = [WEATHER_URL, PLACES_URL].map((address) => new URL(address).origin).join(' ')

const POLICY = {
  'default-src': "'self'",
  'connect-src': `'self' data: blob: ${OUTSIDE_SERVICES}`,
  'font-src': "'self' data:",
  'img-src': "'self' data: blob:",
  'media-src': "'self' data: blob:",
  'style-src': "'self' 'unsafe-inline'",
  'worker-src': "'self' blob:",
  'object-src': "'none'",
  'base-uri': "'none'",
  'form-action': "'self'",
  'frame-ancestors': "'none'",
}

/** For pages that show people's health records. */
export const SECURITY_HEADERS = {
  'content-security-policy': Object.entries(POLICY)
    .map((directive) => directive.join(' '))
    .join('; '),
  'cross-origin-opener-policy': 'same-origin',
  'permissions-policy': 'camera=(self), geolocation=(self), microphone=()',
  // An address can carry the token of a reset or of a public report.
  'referrer-policy': 'no-referrer',
  'x-content-type-options': 'nosniff',
}
