import { useCallback, useState } from 'react'
import { controlsOf } from './controlsOf'

/** What is typed into a form that is gone with its page. `form` tells its fields from those of others. */
export function useFields<Values extends Record<string, string>>(start: Values, form = '') {
  const [values, setValues] = useState(start)
  const change = useCallback(
    (changes: Partial<Values>) => setValues((current) => ({ ...current, ...changes })),
    [],
  )
  return { values, change, field: controlsOf(form, values, change).field }
}
