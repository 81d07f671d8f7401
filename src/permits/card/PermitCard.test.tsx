import { screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { PermitCard, type PermitPart } from './PermitCard'

afterEach(() => vi.unstubAllGlobals())

const LISTS =
  'blockers plans assets workers criticalControls riskAcceptances isolations checks overlaps responsibilities signoffs handovers transitions route gasTests'

const PART = {
  permit: {
    ...Object.fromEntries(LISTS.split(' ').map((name) => [name, []])),
    permitType: 'GENERAL',
    status: 'HANDED_BACK',
    description: 'Paint',
    suspendedReason: 'CHANGED_CONDITIONS · Sandstorm',
    details: {},
    links: { parent: null, children: [] },
    policy: {},
  },
  page: { nameOf: () => '—', when: () => '', site: { zones: [], chemicals: [] } },
} as unknown as PermitPart

test('whoever closes a permit reads why its work was stopped', async () => {
  await showTo(
    {},
    <MemoryRouter>
      <PermitCard {...PART} onFillIn={() => {}} />
    </MemoryRouter>,
    {},
  )
  expect((await screen.findByText('Suspension reason')).parentElement?.textContent).toBe(
    'Suspension reasonChanged conditions · Sandstorm',
  )
})
