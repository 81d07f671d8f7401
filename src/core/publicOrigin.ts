import { Capacitor } from '@capacitor/core'

/** Where the application is served to everyone. Within a phone's or a desktop's shell only the build's setting knows. */
export function publicOrigin(): string | undefined {
  const named: string | undefined = import.meta.env.VITE_QR_PUBLIC_ORIGIN
  if (named) return named.replace(/\/$/, '')
  const isServed = /^https?:$/.test(window.location.protocol) && !Capacitor.isNativePlatform()
  return isServed ? window.location.origin : undefined
}
