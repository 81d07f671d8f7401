import { lazy, Suspense, type ComponentType, type ReactNode } from 'react'
import { LoadingState } from '@/ui/LoadingState'
import { fetchLater, fetchNow } from './fetching'
import { reloadForCode } from './PageErrorBoundary'

const networkReturns = () =>
  new Promise((resolve) => window.addEventListener('online', resolve, { once: true }))

type Load<Properties> = () => Promise<ComponentType<Properties>>

/** Without a network the part stays away, and the rest stands, with its emergency button. */
function part<Properties extends object>(load: Load<Properties>, meanwhile: ReactNode = null) {
  const Part = lazy(async () => ({
    default: await load()
      .catch(() => networkReturns().then(load))
      .catch((): ComponentType<Properties> => () => null),
  }))
  return (properties: Properties) => (
    <Suspense fallback={meanwhile}>
      <Part {...properties} />
    </Suspense>
  )
}

/** A tool that somebody opens: it is fetched at once. */
export const whenOpened = <Properties extends object>(load: Load<Properties>) =>
  part(() =>
    fetchNow(load).catch((error) => {
      reloadForCode(error)
      throw error
    }),
  )

/** A part of a page or its frame that can wait: it is fetched when the first page is there. */
export const afterPage = <Properties extends object>(load: Load<Properties>) => part(() => fetchLater(load))

/** A part of a page that somebody may open: it is fetched before, so that it opens at once, also without a network. */
export function beforeOpened<Properties extends object>(load: Load<Properties>) {
  fetchLater(load).catch(() => {})
  return part(() => fetchNow(load), <LoadingState />)
}
