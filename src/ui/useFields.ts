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
  const [unclear, setUnclear] = useState<readonly string[]>([])
  const field = <Name extends keyof Values & string>(name: Name) => ({
    name: form + name,
    value: values[name],
    onChange: ({ target }: { target: { value: string; validity?: { badInput: boolean } } }) => {
      change({ [name]: target.value } as Partial<Values>)
      setUnclear((before) => [
        ...before.filter((other) => other !== name),
        ...(target.validity?.badInput ? [name] : []),
      ])
    },
  })
  /** Whether a number in them cannot be read, or in two ways: it would be saved as missing. */
  const isUnclear = unclear.length > 0
  return { values, change, field, isUnclear }
}
