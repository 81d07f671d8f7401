import { useEffect, useState, type ComponentType } from 'react'

/**
 * Fetches a page's code when it is first shown: `lazyPage(() => import('@/permits/PermitsPage'))`. Its file exports the
 * page and nothing else. React's own `lazy` would hold every first visit back for 300 ms, so that a waiting sign does not
 * flicker. There is none.
 */
export function lazyPage<Properties extends object>(
  load: () => Promise<Record<string, ComponentType<Properties>>>,
) {
  let Page: ComponentType<Properties> | undefined

  return function LazyPage(properties: Properties) {
    const [state, setState] = useState<{ failure?: Error }>({})
    useEffect(() => {
      if (Page) return
      load().then(
        (code) => {
          Page = Object.values(code)[0]
          setState({})
        },
        (failure: Error) => setState({ failure }),
      )
    }, [])
    if (state.failure) throw state.failure
    return Page ? <Page {...properties} /> : null
  }
}
