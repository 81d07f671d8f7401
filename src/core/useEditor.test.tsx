/*
 * Checks how `useEditor` lays typed changes over a record's stored values. Mounting the hook again
 * with the same subject and id plays a reload of the page, while `rerender` with another `state`
 * plays a record loaded again under an open form. The difference matters, because a conflicting
 * change gives way after a reload but stays in a form that is still open.
 */
import { act, renderHook } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import { useEditor } from './useEditor'

vi.mock('./auth', () => ({ useAuth: () => ({ profile: { id: 'me' } }) }))
// Several tests use plan 7, and edits left by one would be resumed in the next.
beforeEach(() => sessionStorage.clear())

const PLAN = { title: 'Quay', limit: '9', people: ['Amr'] }
const open = (id: string | null, stored = PLAN) => renderHook(() => useEditor('plan', id, stored)).result
const openAt = (limit: string) => open(null, { ...PLAN, limit })
const type = ({ current }: ReturnType<typeof open>, changes: Partial<typeof PLAN>) =>
  act(() => current.change(changes))

test('of a record that is there its form sends what was changed, and what a changed list was', () => {
  const editor = open('7')
  expect(editor.current).toMatchObject({ isUnchanged: true, changes: {} })
  type(editor, { limit: '6', people: ['Amr', 'Dina'] })
  expect(editor.current.changes).toEqual({
    limit: '6',
    people: ['Amr', 'Dina'],
    before: { people: ['Amr'] },
  })
  // Back at the stored 9, the limit no longer counts as changed.
  type(editor, { limit: '9' })
  expect(editor.current.changes).not.toHaveProperty('limit')
  expect(open(null).current.changes).toEqual(PLAN)
})

test('what was typed is there after a reload, but not over what a colleague has made of it', () => {
  type(open('7'), { title: 'Quay 4', limit: '60', people: ['Amr', 'Dina'] })
  // The limit was typed over 9 and now meets 6, so the stored 6 wins; the lists are merged
  // instead.
  const editor = open('7', { ...PLAN, limit: '6', people: ['Amr', 'Omar'] })
  expect(editor.current).toMatchObject({
    values: { title: 'Quay 4', limit: '6', people: ['Amr', 'Dina', 'Omar'] },
    isResumed: true,
  })
  act(() => editor.current.forget())
  expect(open('7').current).toMatchObject({ values: PLAN, isResumed: false })
})

test('a new record is proposed the present time again, unless it was typed or sent', () => {
  type(openAt('08:00'), { title: 'Fall' })
  const later = openAt('14:00')
  expect(later.current.values).toMatchObject({ title: 'Fall', limit: '14:00' })
  // Turns every shown value into an edit, so the 14:00 that was merely proposed outlasts the next
  // opening.
  act(() => later.current.keep())
  expect(openAt('15:00').current.values.limit).toBe('14:00')
})

const openLong = () =>
  renderHook(({ record, state }) => useEditor('plan', '7', record, '', { state }), {
    initialProps: { record: PLAN, state: '1' },
  })

test('a colleague who changes the same value does not change what is being typed', () => {
  const { result, rerender, unmount } = openLong()
  act(() => result.current.change({ title: 'Quay 4' }))
  act(() => result.current.change({ limit: '6' }))
  const changed = { ...PLAN, limit: '5', people: ['Omar'] }
  rerender({ record: changed, state: '2' })
  expect(result.current.values).toEqual({ title: 'Quay 4', limit: '6', people: ['Omar'] })
  unmount()
  // The limit typed over 9 is now a resumed edit, and the stored 5 replaces it.
  expect(open('7', changed).current.values).toEqual({ ...changed, title: 'Quay 4' })
})

test('what is saved gives way to the record as it is loaded, and what was typed meanwhile stays', () => {
  const { result, rerender } = openLong()
  act(() => result.current.change({ title: 'Quay 4 ' }))
  act(() => result.current.change({ limit: '6' }))
  // Taken before the next change, this `settle` knows the limit as 6. The later 5 is a different
  // edit object, so it stays as a change over the saved 6.
  const { settle } = result.current
  act(() => result.current.change({ limit: '5' }))
  act(settle)
  // The record could not be loaded again: what was saved still shows.
  expect(result.current).toMatchObject({
    values: { title: 'Quay 4 ', limit: '5' },
    changes: { limit: '5' },
  })

  // State 2 ends the hold of what was saved in state 1, so the title loses its trailing space.
  rerender({ record: { ...PLAN, title: 'Quay 4', limit: '6' }, state: '2' })
  expect(result.current).toMatchObject({
    values: { title: 'Quay 4', limit: '5' },
    changes: { limit: '5' },
  })
  act(result.current.settle)
  expect(result.current.isUnchanged).toBe(true)
})

test('whoever corrects a list that was saved, and not loaded since, changes what was saved', () => {
  const { result, rerender } = openLong()
  act(() => result.current.change({ people: ['Amr', 'Dina', 'Omr'] }))
  act(result.current.settle)
  const corrected = ['Amr', 'Dina', 'Omar']
  // The saved list counts as stored while the state is still 1, so the correction is made over the
  // list with Omr and `before` names that one. When the same list is loaded, nothing has to be
  // merged.
  act(() => result.current.change({ people: corrected }))
  expect(result.current.changes).toEqual({
    people: corrected,
    before: { people: ['Amr', 'Dina', 'Omr'] },
  })
  rerender({ record: { ...PLAN, people: ['Amr', 'Dina', 'Omr'] }, state: '2' })
  expect(result.current.values.people).toEqual(corrected)
})
