/*
 * Renders the report centre with prepared answers and checks when, and on how many cards, the note
 * about incidents without a project appears.
 */
import { fireEvent, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { ReportCenterPage } from './ReportCenterPage'

afterEach(() => vi.unstubAllGlobals())

/**
 * The moment serves as the id too, so each incident needs a different one.
 */
const incident = (occurredAt: string, projectId: string | null) => ({ id: occurredAt, occurredAt, projectId })

const choose = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } })

test('the incidents of a project say how many of the period name none', async () => {
  await showTo(
    {},
    <MemoryRouter>
      <ReportCenterPage />
    </MemoryRouter>,
    {
      list_norva_site_safety_projects: { projects: [{ id: 'p', name: 'Harbour', status: 'ACTIVE' }] },
      '/rest/v1/safety_incidents': [
        incident('2030-03-01T10:00:00Z', 'p'),
        incident('2030-03-02T10:00:00Z', null),
        incident('2029-03-02T10:00:00Z', null),
      ],
    },
  )
  const card = (await screen.findByText('Incident register')).closest('section')!
  // The select can take the value `p` only once the loaded projects are among its options.
  await screen.findByRole('option', { name: 'Harbour' })
  choose('From', '2030-01-01')
  expect(card.textContent).not.toContain('Not counted')
  choose('Project', 'p')
  // Of the three incidents one names the project and one lies before 2030, which leaves 1.
  expect(card.textContent).toContain('Not counted here, because they name no project: 1')
  expect(screen.getAllByText(/^Not counted/)).toHaveLength(1)
})
