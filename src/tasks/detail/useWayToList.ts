import { useEffect, useState } from 'react'
import { useLocation, useNavigate } from 'react-router'

/** Whoever came from the list of tasks goes back to it, and finds it as they left it. */
export function useWayToList() {
  const navigate = useNavigate()
  const location = useLocation()
  const [isFromList] = useState(location.state?.isFromList)
  const [left, leave] = useState<typeof location | null>(null)
  // A link to a place on this page was a step, too.
  if (left && left !== location) leave(location)
  useEffect(() => {
    if (left) void navigate(-1)
  }, [left, navigate])
  return () => (isFromList ? leave(location) : navigate('/tasks'))
}
