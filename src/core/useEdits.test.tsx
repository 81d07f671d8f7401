/*
 * Checks which typed values `useEdits` shows once the stored record changes. `rerender` keeps the
 * form open, whereas unmounting and calling `open` again resumes the edits as after a reload. No
 * `merges` are passed, so a conflict is decided for one side as a whole.
 */
import { act, renderHook } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import { useEdits } from './useEdits'

vi.mock('./auth', () => ({ useAuth: () => ({ profile: { id: 'me' } }) }))
beforeEach(() => sessionStorage.clear())

const STORED = { title: 'Drain', area: 'Quay' }

const open = (stored = STORED, state = '1') =>
  renderHook((record) => useEdits('drain', record.stored, record.state), { initialProps: { stored, state } })

test('what was typed outlives a reload, except where somebody else has changed the same value', () => {
  const before = open()
  act(() => before.result.current.edit({ title: 'Deep drain' }))
  act(() => before.result.current.edit({ area: 'Quay 4' }))
  const changed = { title: 'Drain', area: 'Gate 3' }
  before.rerender({ stored: changed, state: '2' })
  expect(before.result.current.values).toEqual({ title: 'Deep drain', area: 'Quay 4' })
  before.unmount()

  // The area was typed over Quay, and as a resumed edit it yields to Gate 3; the title's stored
  // value is unchanged, so its edit still applies.
  const { result } = open(changed, '2')
  expect(result.current).toMatchObject({ values: { title: 'Deep drain', area: 'Gate 3' }, hasEdits: true })
})

test('what is saved gives way to the record as it is loaded, and what was typed meanwhile stays', () => {
  const { result, rerender } = open()
  act(() => result.current.edit({ title: 'Deep drain ' }))
  act(() => result.current.edit({ area: 'Quay 4' }))
  // Must be read before Quay 5 is typed, since it treats the edits of its own render as saved.
  const { settle } = result.current
  act(() => result.current.edit({ area: 'Quay 5' }))
  act(settle)
  // The record could not be loaded again: what was saved still shows.
  expect(result.current.values).toEqual({ title: 'Deep drain ', area: 'Quay 5' })

  rerender({ stored: { title: 'Deep drain', area: 'Quay 4' }, state: '2' })
  expect(result.current).toMatchObject({ values: { title: 'Deep drain', area: 'Quay 5' }, hasEdits: true })
})
