import { matchRoutes } from 'react-router'
import { lazyPage } from './lazyPage'
import { SIGNED_IN_PAGES } from './signedInPages'

export const SIGNED_IN_ROUTES = Object.entries(SIGNED_IN_PAGES).map(([path, source]) => ({
  path,
  Page: lazyPage(source),
}))

/** Apart from the rest, so that the sign-in page need not wait for it. */
export const SignedInFrame = lazyPage({ load: () => import('./SignedInFrame'), texts: ['shell'] })

/** Fetches the page at this address, with the frame around it, for somebody who is about to see it. */
export function fetchPageAt(pathname: string) {
  const Page = matchRoutes(SIGNED_IN_ROUTES, pathname)?.[0]?.route.Page
  SignedInFrame.fetchAhead()
  Page?.fetchAhead()
  return Page
}
