/*
 * Renders the contractors page with canned answers, keyed by the name of the server call, and
 * reads the result as a user would see it. The cases cover the eligibility verdict in the profile,
 * the word for a prequalification by its date, and the search.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { showTo } from '@/testing/showTo'
import { ContractorsPage } from './ContractorsPage'

const GULF = { id: 'c1', name: 'Gulf Piling', status: 'ACTIVE', workers: 0, incidents: 0, documents: [] }

/**
 * The nested groups are there but empty, so code that reads one level into them finds undefined
 * instead of throwing.
 */
const NO_FIGURES = {
  permits: {},
  incidents: { byClassification: {} },
  observations: { repeatCategories: [] },
  correctiveActions: {},
  workers: {},
  equipment: {},
  bySite: [],
}

test.each([
  { issues: [], verdict: 'Eligible: nothing blocks it now' },
  {
    issues: [{ code: 'CONTRACTOR_INSURANCE_EXPIRED', name: 'Gulf Piling' }],
    verdict: 'Eligible to work now: No',
  },
])('a profile begins with whether the contractor may work: $verdict', async ({ issues, verdict }) => {
  // The address names c1 and the test does not open the entry itself, so the profile button has to
  // appear because of the focus.
  await showTo(
    {},
    <MemoryRouter initialEntries={['/contractors?focus=c1']}>
      <ContractorsPage />
    </MemoryRouter>,
    {
      list_norva_site_safety_contractors: [GULF],
      get_norva_site_safety_contractor_profile: {
        ...NO_FIGURES,
        generatedAt: '2026-01-01T10:00:00Z',
        eligibilityIssues: issues,
        prequalification: null,
        documents: [],
      },
    },
  )
  fireEvent.click(await screen.findByRole('button', { name: 'Safety and compliance profile' }))
  expect(await screen.findByText(verdict)).toBeTruthy()
})

// Both rows carry the status APPROVED, so the date alone decides: 2020-01-01 has passed,
// 9999-12-31 is still ahead.
test.each([
  ['2020-01-01', 'Expired'],
  ['9999-12-31', 'Qualified'],
])('a contractor who was qualified until %s is called %s', async (validUntil, state) => {
  const prequalification = { id: 'p', status: 'APPROVED', score: 80, maxScore: 100, validUntil }
  await showTo(
    {},
    <MemoryRouter initialEntries={['/contractors?focus=c1']}>
      <ContractorsPage />
    </MemoryRouter>,
    {
      list_norva_site_safety_contractors: [GULF],
      get_norva_site_safety_contractor_links: {
        contractors: [{ id: 'c1', workers: 0, equipment: 0, prequalification }],
        questions: [],
      },
    },
  )
  expect(await screen.findByText(state)).toBeTruthy()
})

// The three inputs match the number in Arabic digits and small letters, the status by its
// translated word, and the name without regard to case.
test.each(['con-٠٠٠٢', 'restricted', 'red sea'])(
  '"%s" finds the contractor whose line says it',
  async (typed) => {
    const cranes = {
      ...GULF,
      id: 'c2',
      name: 'Red Sea Cranes',
      contractorNumber: 'CON-0002',
      status: 'RESTRICTED',
    }
    await showTo(
      {},
      <MemoryRouter>
        <ContractorsPage />
      </MemoryRouter>,
      { list_norva_site_safety_contractors: [GULF, cranes] },
    )
    // Gulf Piling has to be on the screen first. Otherwise its absence after the search would also
    // hold for a list that had not loaded.
    await screen.findByText(/Gulf Piling/)
    fireEvent.change(screen.getByRole('searchbox'), { target: { value: typed } })
    await waitFor(() => expect(screen.queryByText(/Gulf Piling/)).toBeNull())
    expect(screen.getByText(/Red Sea Cranes/)).toBeTruthy()
  },
)
