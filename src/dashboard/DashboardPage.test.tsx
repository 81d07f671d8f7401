import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react'
import { createMemoryRouter, RouterProvider, useLocation } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import english from '@/locales/en'
import { BUSY_DAY, BUSY_SECTIONS, INDICATORS } from './cards/busyDay'
import { DashboardPage } from './DashboardPage'
import type { DashboardData } from './fetchDashboard'

const profile = { roleKey: 'employee', isOwner: false, organizationName: 'Nile Gate' }
vi.mock('@/core/auth', () => ({ useAuth: () => ({ profile }) }))

const texts = english.dashboard

function Elsewhere() {
  const { pathname } = useLocation()
  return <p>opened {pathname}</p>
}

/** Opens the page on a backend that answers these figures; null stands for one that fails. */
async function openDashboard(first: Partial<DashboardData> | null = {}) {
  const backend = { figures: first }
  vi.stubGlobal('fetch', async (url: string | URL) => {
    if (/dashboard_sections/.test(String(url))) return Response.json(BUSY_SECTIONS)
    if (/leading_indicators/.test(String(url))) return Response.json(INDICATORS)
    return backend.figures
      ? Response.json({ ...BUSY_DAY, ...backend.figures })
      : Response.json({ message: 'THE FIGURES ARE GONE' }, { status: 400 })
  })
  const router = createMemoryRouter(
    [
      { path: '/dashboard', element: <DashboardPage /> },
      { path: '*', element: <Elsewhere /> },
    ],
    { initialEntries: ['/dashboard'] },
  )
  render(<RouterProvider router={router} />)
  await screen.findByText(texts.sec.gaps)
  return backend
}

afterEach(() => {
  profile.roleKey = 'employee'
  vi.unstubAllGlobals()
})

const tile = (key: keyof typeof texts.kpi) => screen.getByText(texts.kpi[key]).parentElement!
const ring = (key: 'daysSinceLti' | 'chemicals' | 'assetReadiness' | 'drills') =>
  screen.getByRole('img', { name: new RegExp(`^${texts.ring[key]}`) }).getAttribute('aria-label')

test('tiles and rings say what was counted, and what cannot be said', async () => {
  await openDashboard()
  expect(tile('daysSinceLti').textContent).toContain('1,234')
  expect(tile('chemicalsGaps').textContent).toContain('3')
  expect(tile('mocOpen').textContent).toContain('0')
  expect(ring('daysSinceLti')).toMatch(/: 1,234$/)
  expect(ring('chemicals')).toMatch(/: 70%$/)
  expect(ring('assetReadiness')).toMatch(/: 85%$/)
  expect(ring('drills')).toMatch(/: —$/)
  expect(screen.queryByText(texts.chart.mocByStatus)).toBe(null)
})

test('without a lost-time injury the count is open and the ring is whole', async () => {
  await openDashboard({ kpis: { daysSinceLti: null } })
  expect(tile('daysSinceLti').textContent).toContain('—')
  expect(ring('daysSinceLti')).toMatch(/: ✓$/)
  screen.getByText(texts.ring.noLti)
})

test('what needs attention leads to its record', async () => {
  await openDashboard()
  const card = screen.getByText(`${texts.attention.title} (104)`).parentElement!
  const buttons = within(card).getAllByRole('button')
  expect(buttons.map((button) => button.querySelector('b')!.textContent)).toEqual([
    texts.attention.kind.EMERGENCY_OPEN,
    texts.attention.kind.PERMIT_HANDOVER,
    texts.attention.kind.REFERENCE_EXPIRED,
    'SOMETHING_NEW',
  ])
  expect(buttons[2]!.textContent).toContain('31/03/2025')
  fireEvent.click(buttons[2]!)
  screen.getByText('opened /references/r1')
})

const NO_RECORDS = { kpis: {}, assetKpis: {}, monthly: [], incidentsByClass: {} }

test.each([
  ['stand open beside the lists', true, {}, true, 'Corrective actions closed 70%'],
  ['are folded where they would push the lists down', false, {}, false, 'Corrective actions closed 70%'],
  ['are folded while there are none', true, NO_RECORDS, false, texts.chart.none],
])('the long-term figures %s', async (_, matches, figures, isOpen, summary) => {
  vi.stubGlobal('matchMedia', () => ({ matches }))
  await openDashboard(figures)
  const fold = screen.getByText(texts.ringsTitle).closest('details')!
  expect(fold.open).toBe(isOpen)
  expect(fold.querySelector('summary')!.textContent).toBe(texts.ringsTitle + summary)
})

test.each([
  ['an open emergency', {}, 'emergenciesOpen'],
  ['what should be none', { kpis: { permitsSuspended: 1, capaOverdue: 3 } }, 'permitsSuspended'],
] as const)('the tiles begin at %s', async (_, figures, key) => {
  const shown: Element[] = []
  Element.prototype.scrollIntoView = function () {
    shown.push(this)
  }
  await openDashboard(figures)
  expect(shown.at(-1)).toBe(tile(key))
})

test('a failed load keeps the last figures and says so', async () => {
  const backend = await openDashboard()
  backend.figures = null
  const refresh = screen.getByRole('button', { name: /^Updated/ })
  fireEvent.click(refresh)
  await screen.findAllByText(/the figures are gone/i)
  expect(tile('onSiteNow').textContent).toContain('212')

  backend.figures = { kpis: { onSiteNow: 5 } }
  fireEvent.click(refresh)
  await waitFor(() => expect(tile('onSiteNow').textContent).toContain('5'))
  expect(screen.queryByText(/the figures are gone/i)).toBe(null)
})

test('whoever only reads is offered no actions', async () => {
  await openDashboard()
  within(screen.getByText(texts.quick.title).parentElement!).getByRole('button', {
    name: texts.quick.emergency,
  })
  profile.roleKey = 'viewer'
  await act(async () => fireEvent.click(screen.getByRole('button', { name: /^Updated/ })))
  expect(screen.queryByText(texts.quick.title)).toBe(null)
})

const section = (title: string) => screen.getByRole('button', { name: title })
const contentOf = (title: string) => section(title).nextElementSibling?.textContent

test('the sections speak in words, lead to their pages, and stay as they were left', async () => {
  await openDashboard()
  expect(contentOf(texts.sec.controls)).toBe(
    '14 active controls · 1 permit waiting for control verification · site verified: 11 · site failed: 1' +
      'FAIL CC-04 · Edge protection · stop work · — · no evidenceOpen',
  )
  expect(contentOf(texts.sec.workQueue)).toBe('Overdue actions3New worker reports2somethingNew1')
  expect(contentOf(texts.sec.logbook)).toBe(
    'Awaiting acknowledgement 2025-06-11 · Karim Abdelrahman · 5 permits in progress · 1 control failure' +
      'Crane 2 stays down until the wind drops.Open',
  )
  expect(contentOf(texts.sec.readiness)).toContain('Blocked Delta Scaffolding · INSURANCE، LICENCE')

  expect(contentOf(texts.sec.activity)).toBe(undefined)
  fireEvent.click(section(texts.sec.activity))
  expect(contentOf(texts.sec.activity)).toContain('PTW-00019: Not allowed to do this work · Ahmed Ali')
  expect(contentOf(texts.sec.activity)).toMatch(/Task · Shared with → محمود السيد · سارة فؤاد$/)
  expect(screen.getByRole('link', { name: 'Task' }).getAttribute('href')).toBe('/tasks/t1')
  expect(localStorage.getItem('norva_dash_L')).toBe('1')
  fireEvent.click(section(texts.sec.controls))
  expect(localStorage.getItem('norva_dash_F')).toBe('0')
})
