import { useState } from 'react'
import type { Merges } from './mergeEdits'
import { useTyped } from './useTyped'

interface Edit {
  value: unknown
  /** The stored value that it was made over, as text. None: whatever is stored now. */
  over?: string
  /** It has been saved, and shows until the record is loaded in another state than this one. */
  savedOver?: string
}

type Edits = Record<string, Edit>

/**
 * What a record's form shows: its stored values, and over them what somebody has changed since. A change outlives reloads
 * of the page, except where a colleague has changed the same value and no `merges` knows how both go together. `state` differs
 * after each save of the record; null is a record that nobody has saved yet.
 */
export function useEdits<Values extends object>(
  name: string,
  stored: Values,
  state: string | null,
  merges: Merges<Values> = {},
) {
  const [edits, change] = useTyped<Edits>(name)
  const [resumed] = useState(edits)
  const storedText = (key: string) => JSON.stringify(stored[key as keyof Values])
  const applies = ([key, { over, savedOver }]: [string, Edit]) =>
    savedOver
      ? savedOver === state
      : over === undefined || over === storedText(key) || key in merges || edits?.[key] !== resumed?.[key]
  const applied = Object.entries(edits ?? {}).filter(applies)
  const valueOf = ([field, { value, over }]: [string, Edit]) => {
    const key = field as keyof Values
    if (over === undefined || over === storedText(field)) return value
    return (
      merges[key]?.(JSON.parse(over) as Values[typeof key], value as Values[typeof key], stored[key]) ?? value
    )
  }

  return {
    values: { ...stored, ...Object.fromEntries(applied.map((edit) => [edit[0], valueOf(edit)])) } as Values,
    hasEdits: applied.some(
      ([field, { value, savedOver }]) => !savedOver && JSON.stringify(value) !== storedText(field),
    ),
    edit: (changes: Partial<Values>) =>
      change((before) => ({
        ...before,
        ...Object.fromEntries(
          Object.entries(changes).map(([key, value]) => [
            key,
            { value, over: state === null ? undefined : storedText(key) },
          ]),
        ),
      })),
    /** The record has been saved with these values, and loaded again. What was changed meanwhile goes on. */
    settle: () =>
      change((now) => {
        const saved = applied.map((edit) => [
          edit[0],
          { value: valueOf(edit), savedOver: state ?? undefined },
        ])
        const since = Object.entries(now ?? {}).filter(([key, edit]) => edit !== edits?.[key])
        return Object.fromEntries([...saved, ...since.map(([key, { value }]) => [key, { value }])]) as Edits
      }),
    /** Nothing of it is wanted any more. */
    forget: () => change(() => null),
  }
}
