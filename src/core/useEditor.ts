import { useState } from 'react'
import { controlsOf } from '@/ui/controlsOf'
import { mergesOfParts } from './mergeEdits'
import { useEdits } from './useEdits'
import { useTyped } from './useTyped'

const formOf = (subject: string, id?: string | null) => `${subject} ${id ?? ''}`

/** Whether somebody has begun a new record and not sent it: a page that was loaded anew shows its form again. */
export const useBegun = (subject: string) => useTyped(formOf(subject))[0] !== null

/**
 * What stands in the form of one record: `stored` as it was when the form opened, and over it what somebody has changed.
 * That outlives a reload, except where a colleague has changed the same value meanwhile; what both have added to a list
 * stays. `subject` tells the form from all others, and `form` its controls, where others are open too. A record that is not
 * there yet has no `id`.
 */
export function useEditor<Values extends object>(
  subject: string,
  id: string | null | undefined,
  stored: Values,
  form = '',
) {
  const [opened] = useState(stored)
  const { values, edit, hasEdits, forget } = useEdits(
    formOf(subject, id),
    opened,
    id ? 'stored' : null,
    mergesOfParts(opened),
  )
  const [isResumed] = useState(hasEdits)
  const before = (name: string) => opened[name as keyof Values]
  const changed = Object.entries(values).filter(
    ([name, value]) => JSON.stringify(value) !== JSON.stringify(before(name)),
  )
  const lists = changed.filter(([, value]) => typeof value === 'object')

  return {
    subject,
    values,
    change: edit,
    ...controlsOf(form, values, edit),
    /**
     * What is sent: all of a new record, and of one that is there what was changed. `known` says what a changed list was,
     * so that what colleagues have added to it stays.
     */
    changes: (id
      ? {
          ...Object.fromEntries(changed),
          ...(lists.length > 0 && { known: Object.fromEntries(lists.map(([name]) => [name, before(name)])) }),
        }
      : values) as Partial<Values> & { known?: Partial<Values> },
    /** There is nothing to send. */
    isUnchanged: Boolean(id) && changed.length === 0,
    /** What was proposed is sent too: a repeat after a reload must say the same. */
    keep: () => {
      if (!id) edit(values)
    },
    /** Something that is shown was typed before the form opened. */
    isResumed,
    forget,
  }
}
