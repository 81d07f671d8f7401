import { render, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import type { DashboardData } from '../fetchDashboard'
import { AttentionCard } from './AttentionCard'

const withItems = (...attention: object[]) => <AttentionCard data={{ attention } as DashboardData} />

test('what is settled leaves the list, also where one record stood in it twice', () => {
  const control = { kind: 'CRITICAL_CONTROL', id: 'c5', title: 'CC-05' }
  const crane = { kind: 'ASSET_BLOCKED', id: 'a1', title: 'Crane' }
  const { rerender } = render(withItems(control, control, crane), { wrapper: MemoryRouter })
  expect(screen.getAllByRole('listitem')).toHaveLength(3)
  rerender(withItems(crane))
  expect(screen.getAllByRole('listitem')).toHaveLength(1)
})
