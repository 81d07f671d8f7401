import { Capacitor } from '@capacitor/core'

/** Where the page came from; nothing within the phone and desktop apps, whose pages have no address that others can open. */
const servedOrigin = () =>
  /^https?:$/.test(window.location.protocol) && !Capacitor.isNativePlatform()
    ? window.location.origin
    : undefined

/** The address that a build setting names. */
function namedOrigin() {
  const named: string | undefined = import.meta.env.VITE_QR_PUBLIC_ORIGIN
  return named ? named.replace(/\/$/, '') : undefined
}

/** The application's public address, for what is printed and sent. */
export const publicOrigin = () => namedOrigin() ?? servedOrigin()

/** The address that this page is read at, or the public one where it has none. */
export const pageOrigin = () => servedOrigin() ?? namedOrigin() ?? window.location.origin
