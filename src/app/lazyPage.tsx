import { useEffect, useState, type ComponentType } from 'react'

/**
 * Fetches a component's code when it is first shown: `lazyPage(() => import('@/permits/PermitsPage'), 'PermitsPage')`.
 * React's own `lazy` would hold every first visit back for 300 ms, so that a waiting sign does not flicker. There is none.
 */
export function lazyPage<Name extends string, Properties extends object = object>(
  load: () => Promise<Record<Name, ComponentType<Properties>>>,
  name: Name,
) {
  let Page: ComponentType<Properties> | undefined

  return function LazyPage(properties: Properties) {
    const [state, setState] = useState<{ failure?: Error }>({})
    useEffect(() => {
      if (Page) return
      load().then(
        (code) => {
          Page = code[name]
          setState({})
        },
        (failure: Error) => setState({ failure }),
      )
    }, [])
    if (state.failure) throw state.failure
    return Page ? <Page {...properties} /> : null
  }
}
