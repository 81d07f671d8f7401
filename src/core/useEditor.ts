import { useState } from 'react'
import { controlsOf } from '@/ui/controlsOf'
import { type Merges, mergesOfParts } from './mergeEdits'
import { useTyped } from './useTyped'

interface Edit {
  /** None since it was saved. */
  value?: unknown
  /** The stored value that it was made over, as text. None: whatever is stored now. */
  over?: string
  /** What was saved, which is the stored value until the record is loaded in another state than this one. */
  saved?: { value: unknown; state: string }
}

/** For a form that stays open when it is saved. */
interface OpenForm<Values> {
  /** Differs after each save of the record. */
  state?: string
  merges?: Merges<Values>
}

/**
 * What stands in the form of one record: its stored values, and over them what somebody has changed. A change outlives a
 * reload of the page, except where a colleague has changed the same value meanwhile; what both have added to a list stays.
 * `subject` tells the form from all others, and `form` its controls, where others are open too. A new record has no `id`;
 * what its form proposes stays the same while it is open.
 */
export function useEditor<Values extends object>(
  subject: string,
  id: string | null | undefined,
  record: Values,
  form = '',
  { state = '', merges = mergesOfParts(record) }: OpenForm<Values> = {},
) {
  const [edits, setEdits] = useTyped<Record<string, Edit>>(id ? `${subject} ${id}` : subject)
  const [opened] = useState({ record, edits })
  const saved = Object.entries(edits ?? {}).filter(([, edit]) => edit.saved?.state === state)
  const stored = {
    ...(id ? record : opened.record),
    ...Object.fromEntries(saved.map(([name, edit]) => [name, edit.saved!.value])),
  } as Values
  const storedText = (name: string) => JSON.stringify(stored[name as keyof Values])

  function shown([field, edit]: [string, Edit]) {
    const name = field as keyof Values
    const { value, over } = edit
    if (value === undefined) return stored[name]
    if (over === undefined || over === storedText(field)) return value
    const merge = merges[name]
    if (merge)
      return merge(JSON.parse(over) as Values[typeof name], value as Values[typeof name], stored[name])
    return edit === opened.edits?.[field] ? stored[name] : value
  }

  const values = {
    ...stored,
    ...Object.fromEntries(Object.entries(edits ?? {}).map((edit) => [edit[0], shown(edit)])),
  } as Values
  const changed = Object.entries(values).filter(([name, value]) => JSON.stringify(value) !== storedText(name))
  const [isResumed] = useState(changed.length > 0)
  const lists = changed.filter(([, value]) => typeof value === 'object')

  const change = (changes: Partial<Values>) =>
    setEdits((before) => ({
      ...before,
      ...Object.fromEntries(
        Object.entries(changes).map(([name, value]) => [
          name,
          { value, over: id ? storedText(name) : undefined, saved: before?.[name]?.saved },
        ]),
      ),
    }))

  return {
    subject,
    values,
    change,
    ...controlsOf(form, values, change),
    /**
     * What is sent: all of a new record, and of one that is there what was changed. `before` says what a changed list
     * was, so that what colleagues have added to it stays.
     */
    changes: (id
      ? {
          ...Object.fromEntries(changed),
          ...(lists.length > 0 && {
            before: Object.fromEntries(lists.map(([name]) => [name, stored[name as keyof Values]])),
          }),
        }
      : values) as Partial<Values> & { before?: Partial<Values> },
    /** There is nothing to send. */
    isUnchanged: Boolean(id) && changed.length === 0,
    /** Keeps what a new record's form proposes, such as the present time, so that a repeat after a reload sends the same. */
    keep: () => {
      if (!id) change(values)
    },
    /** Something that is shown was typed before the form opened. */
    isResumed,
    /** The record has been saved as it is shown here. What was changed since goes on. */
    settle: () =>
      setEdits((now) =>
        Object.fromEntries(
          Object.entries(now ?? {}).map(([name, edit]) => [
            name,
            {
              value: edit === edits?.[name] ? undefined : edit.value,
              saved: { value: values[name as keyof Values], state },
            },
          ]),
        ),
      ),
    forget: () => setEdits(() => null),
  }
}
