import { useCallback, useState, type ChangeEvent } from 'react'

type Typed = ChangeEvent<HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement>

/** What is typed into a form, by the fields' names: `<TextField {...field('email')} label="…" />`. */
export function useFields<Values extends Record<string, string>>(start: Values) {
  const [values, setValues] = useState(start)
  const change = useCallback(
    (changes: Partial<Values>) => setValues((current) => ({ ...current, ...changes })),
    [],
  )
  const field = <Name extends keyof Values & string>(name: Name) => ({
    name,
    value: values[name],
    onChange: (event: Typed) => change({ [name]: event.target.value } as Partial<Values>),
  })
  return { values, change, field }
}
