import { useCallback, useState } from 'react'

/**
 * What is typed into a form, by the fields' names: `<TextField {...field('email')} label="…" />`. Where several forms may
 * be open, `form` tells their fields apart.
 */
export function useFields<Values extends Record<string, string>>(start: Values, form = '') {
  const [values, setValues] = useState(start)
  const change = useCallback(
    (changes: Partial<Values>) => setValues((current) => ({ ...current, ...changes })),
    [],
  )
  const field = <Name extends keyof Values & string>(name: Name) => ({
    name: form + name,
    value: values[name],
    onChange: ({ target }: { target: { value: string } }) =>
      change({ [name]: target.value } as Partial<Values>),
  })
  return { values, change, field }
}
