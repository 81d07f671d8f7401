import { useOutletContext } from 'react-router'

/** A page's address. One that shows a single record, `/assets/:assetId` or `/permits?focus=`, is completed by its id. */
export const addressOf = (page: string, id = '') =>
  page.endsWith('=') ? page + id : page.replace(/:\w+$/, id)

/** Whether a page is there to be opened: the frame knows the routes that exist. */
export function useIsBuilt() {
  const builtPaths = useOutletContext<ReadonlySet<string>>()
  return (page: string) => page === '/' || builtPaths.has(page.replace(/\?.*/, ''))
}
