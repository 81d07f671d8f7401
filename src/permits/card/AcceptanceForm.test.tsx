/*
 * Follows one typed reason through three mounts of the form: it is still there after the second,
 * and gone after the third because Cancel came before it.
 */
import { cleanup, fireEvent, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import type { PermitPage } from '../usePermitPage'
import { AcceptanceForm } from './AcceptanceForm'

afterEach(() => vi.unstubAllGlobals())

test('what somebody has typed to have a risk accepted outlives a reload, until they cancel', async () => {
  const page = {} as PermitPage
  // Without the cleanup two forms would stand side by side, and the search for a single Reason
  // field would throw.
  const show = async () => {
    cleanup()
    await showTo({}, <AcceptanceForm permitId="p1" codes={[]} page={page} onClose={() => {}} />, {})
    return screen.getByLabelText<HTMLTextAreaElement>(/^Reason/)
  }
  fireEvent.change(await show(), { target: { value: 'The crane leaves tonight' } })
  expect((await show()).value).toBe('The crane leaves tonight')
  fireEvent.click(screen.getByRole('button', { name: 'Cancel' }))
  expect((await show()).value).toBe('')
})
