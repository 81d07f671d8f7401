import { fireEvent, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import type { DataSubjectRequestCase } from '../privacyService'
import { RequestsCard } from './RequestsCard'

afterEach(() => vi.unstubAllGlobals())

test.each<[DataSubjectRequestCase['type'], string | null, boolean]>([
  ['DELETION', null, true],
  ['DELETION', 'w1', true],
  ['ACCESS', null, false],
])(
  'whoever fulfils %s about worker %s without erasing anybody is asked: %s',
  async (type, workerId, isAsked) => {
    const request = { id: 'r1', type, workerId, subject: 'Samir', createdAt: '2031-03-04T08:00:00Z' }
    const act = vi.fn(async () => true)
    const requests = [request as DataSubjectRequestCase]
    await showTo(
      { isOwner: true },
      <RequestsCard requests={requests} workers={[{ id: 'w1', name: 'Samir' }]} act={act} busy={null} />,
      {},
    )
    fireEvent.change(screen.getByLabelText('Decision'), { target: { value: 'FULFILLED' } })
    fireEvent.change(screen.getByLabelText('Basis'), { target: { value: 'Contract ended' } })
    fireEvent.click(screen.getByRole('button', { name: 'Record decision' }))
    expect(screen.queryByText("The worker's name stays in all records.") !== null).toBe(isAsked)
    expect(act).toHaveBeenCalledTimes(isAsked ? 0 : 1)
  },
)
