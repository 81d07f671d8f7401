import { useState } from 'react'
import { controlsOf } from './controlsOf'

/**
 * What somebody changes on a card that is always open, which is all that it sends. The rest shows what is stored, also when
 * a colleague changes it meanwhile.
 */
export function useChanges<Values extends object>(stored: Values, form = '') {
  const [changes, setChanges] = useState<Partial<Values>>({})
  const values: Values = { ...stored, ...changes }
  const change = (more: Partial<Values>) => setChanges((before) => ({ ...before, ...more }))
  return {
    values,
    changes,
    isChanged: Object.keys(changes).length > 0,
    change,
    forget: () => setChanges({}),
    ...controlsOf(form, values, change),
  }
}
