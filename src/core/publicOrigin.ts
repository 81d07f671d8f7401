import { Capacitor } from '@capacitor/core'

/** The application's public address. In the phone and desktop apps it comes from a build setting. */
export function publicOrigin(): string | undefined {
  const named: string | undefined = import.meta.env.VITE_QR_PUBLIC_ORIGIN
  if (named) return named.replace(/\/$/, '')
  const isServed = /^https?:$/.test(window.location.protocol) && !Capacitor.isNativePlatform()
  return isServed ? window.location.origin : undefined
}
