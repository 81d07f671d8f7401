import { act, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { switchLanguage } from './translations'
import { DueIndicator } from './DueIndicator'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2025, 2, 10, 12) }))
afterEach(async () => {
  vi.useRealTimers()
  await act(() => switchLanguage('en'))
})

test.each([
  ['2025-03-07', 'Overdue by 3 days (since 07/03/2025)'],
  ['2025-03-09', 'Overdue by 1 day (since 09/03/2025)'],
  ['2025-03-10T23:30:00+02:00', 'Due today (10/03/2025)'],
  ['2025-03-15', '5 days left (15/03/2025)'],
  ['2025-03-30', '30/03/2025 - 20 days left (about 67% of the period)'],
  ['2025-05-01', '01/05/2025'],
  ['soon', '—'],
])('due %s reads "%s"', (due, text) => {
  const { container } = render(<DueIndicator last="2025-02-28" due={due} />)
  expect(container.textContent).toBe(text)
})

test('in Arabic, and with a bar only in the last month of a known period', async () => {
  await act(() => switchLanguage('ar'))
  const { container, rerender } = render(<DueIndicator last="2025-02-28" due="2025-03-15" />)
  expect(container.textContent).toBe('متبقٍ 5 أيام (١٥‏/٣‏/٢٠٢٥)')
  expect(screen.getByRole('progressbar', { name: 'المتبقي من المدة' }).getAttribute('aria-valuenow')).toBe(
    '33',
  )
  rerender(<DueIndicator due="2025-03-15" />)
  expect(screen.queryByRole('progressbar')).toBe(null)
})
