/*
 * Renders the notice about work in the same place with hand-made permits. One test walks through
 * review, typing and acceptance while the overlaps change; the other looks at the notice without
 * the right to manage.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { ok } from '@/core/serviceResult'
import { permitRepository } from '../permitRepository'
import type { PermitPart } from './PermitCard'
import { Simops } from './Simops'

test('whoever accepts work beside other work accepts what they read before they typed the measures', () => {
  const accept = vi.spyOn(permitRepository, 'acceptSimops').mockResolvedValue(ok())
  // This act calls send at once and ignores the callback that would close the form.
  const page = { canManage: true, period: () => ({}), act: (_: string, send: () => unknown) => send() }
  const beside = (...ids: string[]) => {
    const overlaps = ids.map((id) => ({ id, permitType: 'EXCAVATION', status: 'READY', verdict: 'WARNING' }))
    const permit = { id: 'p1', simops: { result: 'WARNING', count: ids.length }, overlaps }
    return <Simops {...({ permit, page } as unknown as PermitPart)} />
  }
  const { rerender } = render(beside('p2'))
  fireEvent.click(screen.getByRole('button', { name: 'Review and accept' }))
  fireEvent.change(screen.getByLabelText('Coordination measures'), { target: { value: 'A wall between' } })
  // p3 joins after the review was opened, so the call expected below still names p2 alone.
  rerender(beside('p2', 'p3'))
  fireEvent.click(screen.getByRole('button', { name: 'Accept' }))
  expect(accept).toHaveBeenCalledWith('p1', 'A wall between', ['p2'])
})

test('whoever waits until work beside other work is accepted reads who accepts it', () => {
  const permit = { id: 'p1', simops: { result: 'WARNING', count: 1 }, overlaps: [] }
  render(<Simops {...({ permit, page: { canManage: false } } as unknown as PermitPart)} />)
  screen.getByText('Waiting for: the owner or the safety manager')
})
