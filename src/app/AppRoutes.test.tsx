import { act, fireEvent, render, screen, waitFor } from '@testing-library/react'
import { type InitialEntry, MemoryRouter, useLocation } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { answerRequests, keepSession, lookAtTabAgain } from '@/testing/answering'
import { AuthProvider } from '@/core/auth'
import { ThemeProvider } from '@/shell/theme'
import { AppRoutes } from './AppRoutes'

/** Where people get to is tried here, not the pages that they find there. */
vi.mock('./signedInPages', async (load) => {
  const { SIGNED_IN_PAGES } = await load<typeof import('./signedInPages')>()
  const empty = { load: async () => ({ Page: () => null }) }
  return {
    SIGNED_IN_PAGES: Object.fromEntries(Object.keys(SIGNED_IN_PAGES).map((path) => [path, empty])),
  }
})

const staff = (role_key: string, is_owner = false) => ({
  '/rest/v1/users': {
    id: 'u1',
    full_name: 'Sara',
    organization_id: 'ours',
    organizations: { name: 'Nile Gate' },
    is_owner,
    roles: { role_key, name: role_key },
  },
})

const PEOPLE = {
  nobody: undefined,
  'an employee': { ...staff('employee'), '/functions/v1/redeem-site-safety-invitation': { data: null } },
  'a work supervisor': staff('work_supervisor'),
  'an owner who works on permits': staff('work_supervisor', true),
  'a contractor': { '/rest/v1/rpc/whoami_norva_site_safety_portal': { fullName: 'Yusuf' } },
  'an account without either': {},
}

function Place() {
  const { pathname, search, state } = useLocation()
  const { from, isTurnedAway } = state ?? {}
  return (
    <output>
      {[pathname + search, from && `from ${from}`, isTurnedAway && 'turned away'].filter(Boolean).join(' ')}
    </output>
  )
}

/** Answers what is shown in the end: whoever is still being sent on sees nothing. */
function open(path: InitialEntry, person: keyof typeof PEOPLE) {
  const answers = PEOPLE[person]
  if (answers) keepSession(person)
  const asked = answerRequests(answers ?? {})
  render(
    <MemoryRouter initialEntries={[path]}>
      <ThemeProvider>
        <AuthProvider>
          <AppRoutes />
          <Place />
        </AuthProvider>
      </ThemeProvider>
    </MemoryRouter>,
  )
  return { asked, shown: screen.findByRole('main') }
}

afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test.each<[keyof typeof PEOPLE, string, string]>([
  ['nobody', '/', '/welcome'],
  ['nobody', '/permits?focus=7', '/login from /permits?focus=7'],
  ['nobody', '/portal', '/login'],
  ['nobody', '/no/such/page', '/welcome'],
  ['nobody', '/report/a1b2', '/report/a1b2'],
  ['an employee', '/', '/dashboard'],
  ['an employee', '/people?focus=7', '/people?focus=7'],
  ['an employee', '/portal', '/dashboard'],
  ['an employee', '/equipment', '/assets'],
  ['an employee', '/no/such/page', '/dashboard'],
  ['an employee', '/people?focus=7&organization=ours', '/people?focus=7'],
  ['a work supervisor', '/', '/permits'],
  ['a work supervisor', '/people', '/permits turned away'],
  ['a work supervisor', '/permits/library', '/permits/library'],
  ['a work supervisor', '/emergency', '/emergency'],
  ['a work supervisor', '/emergency-preparedness', '/permits turned away'],
  ['an owner who works on permits', '/people', '/people'],
  ['a contractor', '/', '/portal'],
  ['a contractor', '/people', '/portal'],
  ['an account without either', '/people', '/people'],
  ['an account without either', '/portal', '/dashboard'],
])('%s who opens %s gets %s', async (person, path, expected) => {
  await open(path, person).shown
  await screen.findByText(expected, { selector: 'output' })
})

test.each(['an employee', 'a work supervisor'] as const)(
  '%s who opens the link of another organisation learns where they are signed in',
  async (person) => {
    const { textContent } = await open('/observations?focus=7&organization=theirs', person).shown
    expect(textContent).toContain('another organization than Nile Gate, where you are signed in')
  },
)

test.each([
  ['before they accept', [], 'link'],
  ['once they have accepted', ['sara@demo.example', '12345678', 'password 1', 'password 1'], 'button'],
])('whoever is invited elsewhere gets to the login %s, though they are signed in', async (_, typed, role) => {
  await open('/accept-invitation', 'an employee').shown
  const fields = document.querySelectorAll('main input')
  typed.forEach((value, place) => fireEvent.change(fields[place]!, { target: { value } }))
  if (typed.length > 0) fireEvent.click(screen.getByRole('button', { name: 'Activate my account' }))
  fireEvent.click(await screen.findByRole(role, { name: 'Go to login' }))
  await screen.findByLabelText(/^Password/)
  await screen.findByText('/login', { selector: 'output' })
})

test('whoever signs in where a colleague has signed out is not told that the page is closed to them', async () => {
  await open({ pathname: '/login', state: { from: '/people' } }, 'a work supervisor').shown
  await screen.findByText('/permits', { selector: 'output' })
})

test.each(['an employee', 'a contractor', 'an account without either'] as const)(
  '%s who looks at the tab again finds the same page, not a new one',
  async (person) => {
    const { asked, shown } = open('/people', person)
    const page = await shown
    const askedWhoItIs = () => asked.filter((address) => address === '/rest/v1/users').length
    const before = askedWhoItIs()
    lookAtTabAgain()
    await waitFor(() => expect(askedWhoItIs()).toBeGreaterThan(before))
    await act(() => new Promise((resolve) => setTimeout(resolve, 20)))
    expect(page.isConnected).toBe(true)
  },
)
