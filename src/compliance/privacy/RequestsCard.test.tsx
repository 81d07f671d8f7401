/*
 * Checks when the request card puts a question before a decision is recorded. Each row enters the
 * same decision and basis, ticks the anonymising box only where the row says so, and then expects
 * either the given warning and no call of act, or no warning and exactly one call. The mocked act
 * does not run the operation it receives, so the decision itself never reaches the service.
 */
import { fireEvent, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import type { DataSubjectRequestCase } from '../privacyService'
import { RequestsCard } from './RequestsCard'

afterEach(() => vi.unstubAllGlobals())

const NAME_STAYS = "The worker's name stays in all records."
const STOPS_WORK = 'Live permits that name this worker are suspended at once.'

test.each<[DataSubjectRequestCase['type'], string | null, boolean, string | null]>([
  ['DELETION', null, false, NAME_STAYS],
  ['DELETION', 'w1', false, NAME_STAYS],
  ['DELETION', 'w1', true, STOPS_WORK],
  ['ACCESS', null, false, null],
])('whoever fulfils %s about worker %s, erasing: %s, is asked: %s', async (type, workerId, erases, asked) => {
  // There is no decision among these fields, which is what makes the card draw the decision form.
  const request = { id: 'r1', type, workerId, subject: 'Samir', createdAt: '2031-03-04T08:00:00Z' }
  const requests = [request as DataSubjectRequestCase]
  const act = vi.fn(async () => true)
  const workers = [{ id: 'w1', name: 'Samir' }]
  await showTo(
    { isOwner: true },
    <RequestsCard requests={requests} workers={workers} act={act} busy={null} />,
    {},
  )
  fireEvent.change(screen.getByLabelText('Decision'), { target: { value: 'FULFILLED' } })
  fireEvent.change(screen.getByLabelText('Basis'), { target: { value: 'Contract ended' } })
  if (erases) fireEvent.click(screen.getByLabelText('Anonymise the worker'))
  fireEvent.click(screen.getByRole('button', { name: 'Record decision' }))
  expect(screen.queryByRole('alert')?.querySelector('strong')?.textContent ?? null).toBe(asked)
  expect(act).toHaveBeenCalledTimes(asked ? 0 : 1)
})
