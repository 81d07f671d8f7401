/*
 * Renders the permits page against faked service answers and checks what a reader finds on it:
 * which permits are listed, in which order, and what can still be done when an answer is slow,
 * refused or cannot be had. Each test hands showTo a map from the name of a service call to its
 * answer, which is either fixed or worked out from the request body. Such functions tell the
 * requests apart by p_current and p_permit_id, and some record what was asked. Rows are recognised
 * by the permit number at the start of their text, so their order can be compared as a list.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { unreached } from '@/testing/answering'
import { showTo } from '@/testing/showTo'
import { PermitsPage } from './PermitsPage'

// Whatever vi.stubGlobal has replaced during a test is put back, so that it does not last into the
// next one.
afterEach(() => vi.unstubAllGlobals())

/**
 * The id doubles as the permit number, so a row's visible text can be matched by the id that a
 * test gave it.
 */
const permit = (id: string, status: string) => ({
  id,
  permitNumber: id,
  permitType: 'GENERAL',
  status,
  description: 'Dig',
  validFrom: '2031-01-01T06:00:00Z',
  validTo: '2031-01-01T14:00:00Z',
  currentStage: null,
})
/**
 * Spread over a row to give it the lists and the health that a plain row from permit() lacks.
 */
const WHOLE = { checks: [], blockers: [], overlaps: [], health: 'HEALTHY' }
/**
 * RECENT is closed and still belongs to the current permits, so a closed status alone does not put
 * a permit in the archive. Only OLD is missing here.
 */
const CURRENT = [permit('NEW', 'DRAFT'), permit('RECENT', 'CLOSED')]

const ALL = [...CURRENT, permit('OLD', 'CLOSED')]

/**
 * Gives the texts in document order, which is what the tests on sorting compare. It throws where
 * no row matches, so it is called once a row has been found.
 */
const listed = () => screen.getAllByText(/^(NEW|RECENT|OLD) · /).map(({ textContent }) => textContent)

test('archived permits come once, when somebody looks at all of them', async () => {
  // Two counters, because the current list may be asked for again while the whole archive may not.
  const asked = { current: 0, all: 0 }
  await showTo(
    { isOwner: true },
    <MemoryRouter>
      <PermitsPage />
    </MemoryRouter>,
    {
      list_norva_site_safety_permits: ({ body }: { body: { p_current?: boolean } }) => {
        asked[body.p_current ? 'current' : 'all'] += 1
        return body.p_current ? CURRENT : ALL
      },
    },
  )
  await screen.findByText(/^NEW/)
  // OLD must be neither shown nor asked for before the click on All. Both are compared at once, so
  // a failure shows which of the two went wrong.
  expect([screen.queryByText(/^OLD/), asked.all]).toEqual([null, 0])
  fireEvent.click(screen.getByRole('button', { name: 'All' }))
  await screen.findByText(/^OLD/)
  // Somebody comes back to the page, which looks again for what has changed.
  document.dispatchEvent(new Event('visibilitychange'))
  // The second request for the current list proves that the page did look again. Without this
  // wait, the count of archive requests below could be read too early.
  await waitFor(() => expect(asked.current).toBe(2))
  fireEvent.click(screen.getByRole('button', { name: 'Current' }))
  // Checked without waiting, so the switch back to Current has to hide OLD at once and not after
  // another answer.
  expect(screen.queryByText(/^OLD/)).toBeNull()
  fireEvent.click(screen.getByRole('button', { name: 'All' }))
  await screen.findByText(/^OLD/)
  // All was chosen twice, with a refresh in between, and still the archive was fetched once.
  expect(asked.all).toBe(1)
})

test('a link to an archived permit opens it above the current ones, without the whole archive', async () => {
  const asked: object[] = []
  await showTo(
    { isOwner: true },
    <MemoryRouter initialEntries={['/permits?focus=OLD']}>
      <PermitsPage />
    </MemoryRouter>,
    {
      list_norva_site_safety_permits: ({ body }: { body: { p_current?: boolean; p_permit_id?: string } }) => {
        asked.push(body)
        // The single permit is looked for first: a body with p_permit_id but without p_current
        // would otherwise get the whole of ALL.
        if (body.p_permit_id) return [{ ...permit('OLD', 'CLOSED'), ...WHOLE }]
        return body.p_current ? CURRENT : ALL
      },
    },
  )
  await screen.findByText(/^OLD/)
  await screen.findByText(/^NEW/)
  // An empty body would have been answered with ALL here, so none may have been sent.
  expect(asked).not.toContainEqual({})
  // RECENT is in the answer too, but it is closed, and the expected rows leave it out. OLD is just
  // as closed and stands here because the link asks for it.
  const linkedFirst = [expect.stringMatching(/^OLD/), expect.stringMatching(/^NEW/)]
  expect(listed()).toEqual(linkedFirst)
  // Another one would stand under the finger that folds it.
  fireEvent.click(screen.getByText(/^OLD/))
  // The linked permit was open from the start, so the click folds it. Only once nothing is
  // expanded does the next comparison show that it kept its place.
  await waitFor(() => expect(document.querySelector('[aria-expanded=true]')).toBeNull())
  expect(listed()).toEqual(linkedFirst)
})

test('stopped work stands first also where a link has opened another permit before the list came', async () => {
  await showTo(
    { isOwner: true },
    <MemoryRouter initialEntries={['/permits?focus=OLD']}>
      <PermitsPage />
    </MemoryRouter>,
    {
      list_norva_site_safety_permits: async ({ body }: { body: { p_permit_id?: string } }) => {
        if (body.p_permit_id) return [{ ...permit('OLD', 'CLOSED'), ...WHOLE }]
        // Holds the list back until the linked permit stands on the page, which forces the order
        // of answers that this test is about.
        await screen.findByText(/^OLD/)
        return [permit('NEW', 'DRAFT'), permit('RECENT', 'SUSPENDED')]
      },
    },
  )
  await screen.findByText(/^NEW/)
  // The list brings NEW before RECENT. The suspended RECENT has to move above it, while the linked
  // OLD stays on top.
  expect(listed()).toEqual(['OLD', 'RECENT', 'NEW'].map((id) => expect.stringMatching(`^${id}`)))
})

test('whoever is missed stands first, also when their time is over, then stopped work, and work before papers', async () => {
  // ALONE is given the status EXPIRED below, so it shows that a missed check-in outranks a
  // validity that has run out.
  const alone = { ...WHOLE, dangerAlone: 'MISSED' }
  await showTo(
    { isOwner: true },
    <MemoryRouter>
      <PermitsPage />
    </MemoryRouter>,
    {
      list_norva_site_safety_permits: [
        ...CURRENT,
        permit('GOES ON', 'ACTIVE'),
        { ...permit('BEGINS', 'READY'), suspendedReason: 'The scaffold sags' },
        permit('STOPPED', 'SUSPENDED'),
        { ...permit('ALONE', 'EXPIRED'), ...alone },
        { ...permit('NOT BACK', 'EXPIRED'), suspendedReason: 'A crack in the wall' },
        { ...permit('BACK', 'EXPIRED'), handedBackAt: '2031-01-01T14:00:00Z' },
      ],
    },
  )
  await screen.findByText('Lone worker missed a check-in')
  // The pattern also looks for RECENT, which is closed, and BACK, which has expired but was handed
  // back. Neither is in the expected list, so either one on the page would fail the test. BEGINS
  // is not in the pattern, so its place is left open.
  expect(
    screen
      .getAllByText(/^(NEW|ALONE|RECENT|STOPPED|GOES ON|NOT BACK|BACK) · /)
      .map(({ textContent }) => textContent),
  ).toEqual(['ALONE', 'STOPPED', 'GOES ON', 'NEW', 'NOT BACK'].map((id) => expect.stringMatching(`^${id}`)))
  // The one was stopped before its time was over, the other before it began.
  screen.getByText('A crack in the wall')
  screen.getByText('The scaffold sags')
})

test('everybody sees that a fire watch goes on after the area was handed back', async () => {
  // The fire watch ends at 15:00, an hour after the permit's own validTo at 14:00.
  const watched = { ...permit('HOT', 'HANDED_BACK'), ...WHOLE, fireWatchUntil: '2031-01-01T15:00:00Z' }
  await showTo(
    { isOwner: true },
    <MemoryRouter>
      <PermitsPage />
    </MemoryRouter>,
    { list_norva_site_safety_permits: [watched] },
  )
  await screen.findByText(/^The fire watch is not over yet/)
})

test('work can be stopped also when the network is gone before its card was read', async () => {
  const stops: unknown[] = []
  await showTo(
    { isOwner: true },
    <MemoryRouter>
      <PermitsPage />
    </MemoryRouter>,
    {
      // The list arrives, but the request for the single permit gets no answer, so the opened card
      // has only the row from the list to go by.
      list_norva_site_safety_permits: ({ body }: { body: { p_permit_id?: string } }) =>
        body.p_permit_id ? unreached : [permit('HOT', 'ACTIVE')],
      transition_norva_site_safety_permit: ({ body }: { body: unknown }) => {
        stops.push(body)
        return { success: true }
      },
    },
  )
  fireEvent.click(await screen.findByText(/^HOT · /))
  fireEvent.click(await screen.findByRole('button', { name: 'Stop work' }))
  fireEvent.click(await screen.findByRole('button', { name: 'Confirm' }))
  // Comparing with a list of one also checks the length: the stop must be sent exactly once. Other
  // fields in the body are allowed.
  await waitFor(() => expect(stops).toMatchObject([{ p_permit_id: 'HOT', p_action: 'SUSPEND' }]))
})

test.each([
  ['AREA_RESPONSIBLE', true],
  ['CONTRACTOR_SAFETY_OFFICER', false],
])('whether somebody who is %s is offered a new permit: %s', async (jobFunction, isOffered) => {
  await showTo(
    { role: 'work_supervisor' },
    <MemoryRouter>
      <PermitsPage />
    </MemoryRouter>,
    { list_norva_site_safety_permits: CURRENT, get_my_norva_site_safety_identity: { jobFunction } },
  )
  // The list has to be there first, or the case that expects no button could pass on a page that
  // is still empty.
  await screen.findByText(/^NEW/)
  await waitFor(() =>
    expect(screen.queryAllByRole('button', { name: 'New permit' })).toHaveLength(+isOffered),
  )
})

test('isolation plans that could not be read are not said to be none', async () => {
  const refused = Response.json({ message: 'BUSY' }, { status: 400 })
  await showTo(
    {},
    <MemoryRouter>
      <PermitsPage />
    </MemoryRouter>,
    { list_norva_site_safety_permits: CURRENT, list_norva_site_safety_isolation_plans: refused },
  )
  // The parent holds the heading as well as the message, so the dash in place of a number can be
  // checked there.
  const { parentElement } = await screen.findByText('could not be read')
  expect(parentElement?.textContent).toContain('Isolation plans (—)')
  expect(screen.queryByText('No isolation plans.')).toBeNull()
})

// The promise never settles, which keeps the page in the state before the first answer.
test('before the permits have come, the live register counts none', async () => {
  await showTo(
    {},
    <MemoryRouter initialEntries={['/permits?view=REGISTER']}>
      <PermitsPage />
    </MemoryRouter>,
    { list_norva_site_safety_permits: () => new Promise(() => {}) },
  )
  // Makes sure that the register is the chosen view. Otherwise the missing text below could simply
  // mean that another view is open.
  expect(screen.getByRole('button', { name: 'Live register' }).ariaPressed).toBe('true')
  expect(screen.queryByText('Active now')).toBeNull()
})
