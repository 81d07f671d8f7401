/*
 * Checks that saving one item closes the form only when that form belongs to the same item. A form
 * for a new question is open while a stored item is switched off, and is saved itself afterwards.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { ok } from '@/core/serviceResult'
import { permitRepository, type PermitTemplateItem } from '../permitRepository'
import type { PermitPage } from '../usePermitPage'
import { FormItems } from './FormItems'

/**
 * The act given here runs the write, waits for the reload and answers true, because FormItems
 * closes a form on a truthy answer.
 */
const PAGE = {
  act: async (_key: string, operation: () => Promise<unknown>, done: () => unknown) => {
    await operation()
    await done()
    return true
  },
} as unknown as PermitPage

test('a new question that is being written outlives another one that is switched off', async () => {
  const item = {
    id: 'I',
    permitType: 'GENERAL',
    section: 'CHECK',
    textAr: 'سلم',
    textEn: 'Ladder',
    active: true,
  }
  vi.spyOn(permitRepository, 'listTemplates').mockResolvedValue(ok([item as PermitTemplateItem]))
  const set = vi.spyOn(permitRepository, 'saveTemplateItem').mockResolvedValue(ok(null))
  render(<FormItems page={PAGE} />)
  fireEvent.click(await screen.findByRole('button', { name: 'Add item' }))
  fireEvent.change(screen.getByLabelText(/^English text/), { target: { value: 'Is the ground dry?' } })
  // This saves under the id 'I' while the open form has the id null, so the two do not match and
  // the form has to stay.
  fireEvent.click(screen.getByRole('button', { name: 'Disable' }))
  await waitFor(() =>
    expect(set).toHaveBeenCalledWith('I', { textAr: 'سلم', textEn: 'Ladder', active: false }),
  )
  expect(await screen.findByDisplayValue('Is the ground dry?')).toBeTruthy()
  // Save is disabled until both texts hold more than spaces, so the Arabic one is needed too.
  fireEvent.change(screen.getByLabelText(/^Arabic text/), { target: { value: 'هل الأرض جافة؟' } })
  fireEvent.click(screen.getByRole('button', { name: 'Save' }))
  await waitFor(() => expect(screen.queryByLabelText(/^English text/)).toBeNull())
})
