import { useEffect, useState } from 'react'
import { useLocation, useNavigationType } from 'react-router'
import { standAgain } from '@/ui/standAgain'
import { keepVisit, readVisit } from './visit'

/**
 * What a list searches for. Whoever comes back to it from a record finds it as they left it: searched, and as far down. Whoever
 * opens it anew does not.
 */
export function useSearch() {
  const { key } = useLocation()
  const move = useNavigationType()
  const [opened, setOpened] = useState(() => ({ key, top: readVisit().top }))
  const [search, setSearch] = useState(() => readVisit().search)
  if (opened.key !== key) {
    setOpened({ key, top: readVisit().top })
    // A filter in the address replaces it, and leaves the search.
    if (move !== 'REPLACE') setSearch(readVisit().search)
  }

  useEffect(() => {
    if (readVisit().search !== search) keepVisit({ search })
  })
  useEffect(
    () => standAgain(document.querySelector('main')!, opened.top, (top) => keepVisit({ top })),
    [opened],
  )
  return [search, setSearch] as const
}
