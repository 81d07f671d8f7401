import { useState } from 'react'
import type { PermitPart } from '../card/PermitCard'

/**
 * What the permit said when its form opened, which goes back with the signature: the card behind the form loads anew by
 * itself. What the reader has changed on this page since is no surprise to them.
 */
export function useSeen({ permit: { seen }, page: { changes } }: PermitPart) {
  const [read, setRead] = useState({ seen, changes })
  if (read.changes !== changes) setRead({ seen, changes })
  return read.seen
}
