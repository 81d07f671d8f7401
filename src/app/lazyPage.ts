import { lazy, type ComponentType } from 'react'

/** Fetches a component's code when it is first shown: `lazyPage(() => import('@/permits/PermitsPage'), 'PermitsPage')`. */
export const lazyPage = <Name extends string, Properties = object>(
  load: () => Promise<Record<Name, ComponentType<Properties>>>,
  name: Name,
) => lazy(async () => ({ default: (await load())[name] }))
