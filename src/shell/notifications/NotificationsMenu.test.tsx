/*
 * Runs the bell and its panel against made-up answers for the backend's paths. The tests follow a
 * notification to the record it opens, check what is translated, count chimes, and press the
 * button that marks everything read. Where the stored notices change during a test, answerFrom
 * reads them anew at each request, so reassigning the variable is enough.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react'
import { MemoryRouter, useLocation } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { useFocusedRecord } from '@/core/useFocusedRecord'
import { answerRequests, keepSession } from '@/testing/answering'
import { NotificationsMenu } from './NotificationsMenu'

afterEach(() => vi.unstubAllGlobals())

/**
 * Prints the path and the focused record, for instance '/incidents i1'. An output element has the
 * role status, by which the test finds it.
 */
function Opened() {
  return <output>{[useLocation().pathname, useFocusedRecord()].join(' ')}</output>
}

test.each([
  ['safety_incidents', '/incidents i1'],
  ['safety_observations', '/observations i1'],
])('a notification about %s opens the record itself: %s', async (concerns, opened) => {
  answerRequests({
    '/rest/v1/notifications': [
      {
        id: 'n1',
        title: 'It happened',
        related_entity_type: concerns,
        related_entity_id: 'i1',
        created_at: '2030-01-01T00:00:00Z',
      },
    ],
  })
  render(
    <MemoryRouter>
      <NotificationsMenu />
      <Opened />
    </MemoryRouter>,
  )
  // While the panel is closed the bell is the only button, so no name is needed; getByRole would
  // throw if there were two.
  fireEvent.click(screen.getByRole('button'))
  fireEvent.click(await screen.findByRole('button', { name: /It happened/ }))
  expect(screen.getByRole('status').textContent).toBe(opened)
})

// The translation on offer for the subject is deliberately a wrong one: if the name were
// translated, the text looked for at the end would not appear.
test('a notification names a certificate in the reader’s language, and a person by their name', async () => {
  keepSession('Sara')
  answerRequests({
    '/functions/v1/translate-texts': {
      data: { translations: { 'لحام أنابيب': 'Pipe welding', 'هاني صبري': 'Happy Patient' } },
    },
    '/rest/v1/notifications': [
      {
        id: 'n1',
        type: 'WORKER_CREDENTIAL_EXPIRED',
        data: { subject: 'هاني صبري', credential: 'لحام أنابيب', dueDate: '2030-01-01' },
        created_at: '2030-01-01T00:00:00Z',
      },
    ],
  })
  render(<NotificationsMenu />, { wrapper: MemoryRouter })
  fireEvent.click(screen.getByRole('button'))
  // findByText throws when nothing matches in time, so this line is the check itself.
  await screen.findByText(/هاني صبري.* - .*Pipe welding.* expired/)
})

/**
 * The place serves as id, title and second of creation, so a higher place is newer. It has to stay
 * below 60, or the time would not be valid. Place 1 is the one critical notice.
 */
const notice = (place: number, readAt: string | null = null) => ({
  id: `n${place}`,
  title: `Notice ${place}`,
  priority: place === 1 ? 'CRITICAL' : 'NORMAL',
  read_at: readAt,
  created_at: `2030-01-01T00:00:${String(place).padStart(2, '0')}Z`,
})

/** The backend's answer from these, as the list asks for it. */
const answerFrom =
  (stored: () => ReturnType<typeof notice>[]) =>
  ({ query }: { query: URLSearchParams }) =>
    stored()
      .filter(({ priority, read_at }) => !query.has('priority') || (priority === 'CRITICAL' && !read_at))
      .toReversed()
      .slice(0, Number(query.get('limit')))

// Chimes are counted by how often an AudioContext is created, for which a mock stands in.
test('each new notice chimes, also where as many are unread as before, and danger stays above the rest', async () => {
  const chimed = vi.fn<() => void>()
  vi.stubGlobal('AudioContext', chimed)
  let stored = Array.from({ length: 30 }, (_, place) => notice(place))
  answerRequests({ '/rest/v1/notifications': answerFrom(() => stored) })
  render(<NotificationsMenu />, { wrapper: MemoryRouter })
  const bell = screen.getByRole('button')
  // Opening the panel reloads the list, which is how a changed store comes in. The second click
  // closes it again, so that the next call opens it and does not shut it.
  const shown = async (newest: string) => {
    fireEvent.click(bell)
    await screen.findByText(newest)
    const titles = screen
      .getAllByRole('listitem')
      .map(({ textContent }) => /Notice \d+/.exec(textContent)![0])
    fireEvent.click(bell)
    return titles
  }
  // Notice 1 is far too old for the newest twenty, and leads only because it is critical and
  // unread. Thirty notices at the first load make a single chime.
  expect((await shown('Notice 29')).slice(0, 2)).toEqual(['Notice 1', 'Notice 29'])
  expect(chimed).toHaveBeenCalledTimes(1)
  // It ends the one before it.
  stored = [...stored.slice(0, -1), notice(29, 'now'), notice(30)]
  // Notice 29 is read and 30 is new, so 30 are unread as before. A chime that went by the number
  // alone would stay silent here.
  expect(await shown('Notice 30')).toHaveLength(20)
  expect(chimed).toHaveBeenCalledTimes(2)
  // Once the danger is read, an older notice takes its place.
  stored = stored.map((one) => (one.id === 'n1' ? notice(1, 'now') : one))
  // The danger took one of the twenty places, leaving 30 down to 12 for the rest. Once it is read
  // the list goes down to 11, and no chime sounds, as nothing new came.
  await shown('Notice 11')
  expect(chimed).toHaveBeenCalledTimes(2)
})

test('one press reads what is listed and all older danger, but none that came meanwhile', async () => {
  // All 46 are critical. 45 are stored at first, more than the list has room for, so the press
  // must also reach those that aren't listed.
  const danger = Array.from({ length: 46 }, (_, place) => ({ ...notice(place), priority: 'CRITICAL' }))
  let stored = danger.slice(0, 45)
  answerRequests({
    '/rest/v1/notifications': answerFrom(() => stored),
    '/rest/v1/rpc/mark_notification_read': ({ body }: { body: { p_notification_id: string } }) => {
      // Marks one notice for each call and keeps the order, which answerFrom relies on to put the
      // newest first.
      stored = stored.map((one) => (one.id === body.p_notification_id ? { ...one, read_at: 'now' } : one))
      return { success: true }
    },
  })
  render(<NotificationsMenu />, { wrapper: MemoryRouter })
  fireEvent.click(screen.getByRole('button'))
  await screen.findByText('Notice 44')
  // Arrives after the list was drawn and before the press, so the reader can't have seen it.
  stored = [...stored, danger[45]!]
  fireEvent.click(screen.getByRole('button', { name: 'Mark all read' }))
  // Its appearance shows that the list was loaded again after the press; only then is it time to
  // look at what is still unread.
  await screen.findByText('Notice 45')
  expect(stored.filter(({ read_at }) => !read_at).map(({ id }) => id)).toEqual(['n45'])
})

// An empty list has two meanings, nothing there or nothing known yet, and a failed request must
// not turn the second into the first.
test('notices that could not be read are not said to be none', async () => {
  let answers = 0
  answerRequests({
    '/rest/v1/notifications': () => {
      answers += 1
      return Response.json({ message: 'BUSY' }, { status: 400 })
    },
  })
  render(<NotificationsMenu />, { wrapper: MemoryRouter })
  fireEvent.click(screen.getByRole('button'))
  // The loading text stands there from the start, so finding it at once would prove nothing. The
  // test waits for more than one failed answer, then another 50 ms for the component to react.
  await waitFor(() => expect(answers).toBeGreaterThan(1))
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)))
  screen.getByText('Loading notifications...')
})
