import { useEffect, useLayoutEffect, useState } from 'react'
import { useLocation } from 'react-router'
import { useFocusedRecord } from './useFocusedRecord'
import { keepVisit, readVisit } from './visit'

/**
 * Which record of a list is open: at first `focusedId`, which is to be opened. Whoever comes back to the list finds the one open
 * that they left, in its usual place: `leftId`, until they press or type.
 */
export function useOpenRecord(writtenId?: string | null) {
  const { key } = useLocation()
  const askedId = useFocusedRecord()
  const [leftId, setLeftId] = useState(() => readVisit().openId)
  const [focusedId, focus] = useState(leftId && leftId !== askedId ? null : askedId)
  const [openId, setOpenId] = useState(writtenId ?? leftId ?? askedId)

  // While the next page is on its way, the history stands at it already, and this one still shows.
  useLayoutEffect(() => {
    const isHere = (window.history.state?.key ?? 'default') === key
    if (isHere && readVisit().openId !== openId) keepVisit({ openId })
  })

  // Whoever searches for another one or chooses another view stays there, also when this one is listed again.
  useEffect(() => {
    const listeners = new AbortController()
    for (const act of ['input', 'click'])
      window.addEventListener(act, () => setLeftId(null), { signal: listeners.signal })
    return () => listeners.abort()
  }, [])

  return {
    focusedId,
    focus,
    leftId,
    openId,
    setOpenId,
  }
}
