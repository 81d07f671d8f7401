/*
 * Opens the page of one task against canned answers and checks what a reader sees and may do
 * there. Answers are keyed by request path, apart from the right to edit, and a function among
 * them is called when its request comes. So a test can change an answer while the page stays open,
 * or record what was sent.
 */
import 'fake-indexeddb/auto'
import { fireEvent, screen, within, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, expect, test, vi } from 'vitest'
import english from '@/locales/en'
import { openTaskPage } from './openTaskPage'
import { saveTaskReport } from './report/saveTaskReport'

// Vitest moves this above the imports, so the page's code gets the mock too, and the task handed
// to a report can be read from its calls.
vi.mock('./report/saveTaskReport', () => ({ saveTaskReport: vi.fn<() => Promise<void>>(async () => {}) }))

afterEach(() => vi.unstubAllGlobals())

const texts = english.tasks
const TASK = {
  id: 't1',
  title: 'Trench at gate 3',
  status: 'DRAFT',
  activityKey: 'EXCAVATION',
  countryCode: 'EG',
  description: null,
  createdAt: '2030-01-01T00:00:00Z',
}
const CAVE_IN = { id: 'h1', code: 'EX-1', title: 'Cave-in', description: null }
const HAZARDS = '/rest/v1/safety_task_hazards'
const KNOWN = {
  '/rest/v1/safety_tasks': [TASK],
  '/rest/v1/safety_task_activities': [],
  '/rest/v1/safety_task_controls': [],
  '/rest/v1/safety_calculations': [],
  '/rest/v1/safety_task_requirements': [],
}

/**
 * Narrows the queries to one card, as the same words may stand in several. The title itself must
 * occur only once, or getByText throws.
 */
const cardOf = (title: string) => within(screen.getByText(title).closest('section')!)

test('hazards that could not be read are missing on no report', async () => {
  const refused = Response.json({ message: 'THE HAZARDS ARE LOCKED' }, { status: 400 })
  // Read anew at each request, so the assignment below changes what the next one gets.
  let hazards: unknown = refused
  await openTaskPage('/tasks/t1', { ...KNOWN, [HAZARDS]: () => hazards })
  await screen.findByRole('heading', { name: TASK.title })
  // Unread hazards and empty controls have to look different: a list that failed to load must not
  // pass for one without entries.
  cardOf(texts.hazardsTitle).getByText(texts.unread)
  cardOf(texts.controlsTitle).getByText(texts.report.none)

  const report = screen.getByRole('button', { name: texts.exportPdfAction })
  await userEvent.click(report)
  const alert = await screen.findByRole('alertdialog')
  expect(alert.textContent).toContain('The hazards are locked')
  expect(saveTaskReport).not.toHaveBeenCalled()
  await userEvent.click(within(alert).getByRole('button'))

  hazards = [{ hazard: CAVE_IN }]
  await userEvent.click(report)
  await waitFor(() => expect(saveTaskReport).toHaveBeenCalledOnce())
  // The report reads the hazards again by itself: the card on the page stays unread until its own
  // button is pressed below.
  expect(vi.mocked(saveTaskReport).mock.calls[0]![0].task.hazards).toEqual([CAVE_IN])
  await userEvent.click(cardOf(texts.hazardsTitle).getByRole('button'))
  await screen.findByText(CAVE_IN.title)
})

test('a result that the form could not record is named', async () => {
  const unrecordedResults = [{ kind: 'egress', message: 'TASK NOT FOUND' }]
  await openTaskPage('/tasks/t1', KNOWN, { unrecordedResults })
  const notice = await screen.findByText(texts.unrecordedResults)
  expect(notice.textContent).toContain(texts.check.egress)
})

test.each([
  ['DRAFT', true, ['Delete', 'Share', 'Analyze task', 'Accept']],
  ['APPROVED', true, ['Share', 'Analyze task', 'Accept']],
  ['DRAFT', false, []],
])('a task in status %s, which the reader may change: %s, offers %o', async (status, mayEdit, offered) => {
  await openTaskPage('/tasks/t1', {
    ...KNOWN,
    '/rest/v1/safety_tasks': [{ ...TASK, status }],
    '/rest/v1/safety_task_requirements': [{ id: 'r1', status: 'AI_SUGGESTED' }],
    norva_site_safety_can_edit_record: mayEdit,
  })
  // The last row expects no buttons, which a page that is still loading would also satisfy. Hence
  // the wait for both cards.
  await screen.findByText(english.governance.sharing.title)
  await screen.findByText(texts.requirementsTitle)
  const names = screen.getAllByRole('button').map(({ textContent }) => textContent)
  expect(['Delete', 'Share', 'Analyze task', 'Accept'].filter((name) => names.includes(name))).toEqual(
    offered,
  )
})

test('several requirements can be decided at once', async () => {
  const decided: string[] = []
  await openTaskPage('/tasks/t1', {
    ...KNOWN,
    '/rest/v1/safety_task_requirements': ['r1', 'r2'].map((id) => ({ id, status: 'AI_SUGGESTED' })),
    '/rest/v1/rpc/decide_norva_site_safety_task_requirement': ({ body }: { body: object }) => {
      // Adds the values in the order of the body's keys, so each request leaves its id and then
      // its decision.
      decided.push(...Object.values(body))
      return { success: true }
    },
  })
  // The second click does not wait for the answer to the first.
  for (const accept of await screen.findAllByRole('button', { name: texts.acceptAction }))
    fireEvent.click(accept)
  await waitFor(() => expect(decided).toEqual(['r1', 'ACCEPTED', 'r2', 'ACCEPTED']))
})
