/*
 * Keeps its own list of visits beside the router's and compares the two on each render. The pure
 * functions of inAppHistory work out the list and what can be reached in it; the steps themselves
 * are left to the router.
 */
import { useState } from 'react'
import { useLocation, useNavigate, useNavigationType } from 'react-router'
import { reachOf, recordVisit, startHistory } from './inAppHistory'

/** Back and forward within the application, from the page where the frame appeared. */
export function useInAppHistory() {
  const { key, pathname: path } = useLocation()
  const move = useNavigationType()
  const navigate = useNavigate()
  // Without an idx this is NaN. No comparison with NaN is true, so recordVisit then puts an
  // unknown page before the current one.
  const visit = { key, path, place: Number(window.history.state?.idx) }
  const [history, setHistory] = useState(() => startHistory(visit))
  // Setting state while rendering makes React render again before anything is shown, so the
  // buttons don't lag behind the page. It ends after one round, because recordVisit leaves this
  // very key at the new position.
  if (history.visits[history.position]?.key !== key) setHistory(recordVisit(history, visit, move))

  const { canGoBack, canGoForward } = reachOf(history)
  return {
    canGoBack,
    canGoForward,
    // The check repeats what disables the button, so a call at the edge can't leave the
    // application's own pages.
    goBack: () => canGoBack && navigate(-1),
    goForward: () => canGoForward && navigate(1),
  }
}
