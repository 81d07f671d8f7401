/*
 * Opens the list of tasks and the choice of an activity against canned answers. The list has to
 * tell a failed load from an empty one, and its search has to find what the reader sees,
 * translated titles included. The choice of an activity leads to similar approved work if there is
 * some, and otherwise straight on to the form.
 */
import 'fake-indexeddb/auto'
import { fireEvent, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import english from '@/locales/en'
import { openTaskPage } from './openTaskPage'

afterEach(() => vi.unstubAllGlobals())

const texts = english.tasks
const TASKS = '/rest/v1/safety_tasks'
const refused = Response.json({ message: 'No.' }, { status: 400 })

test('tasks that could not be loaded are not said to be none', async () => {
  await openTaskPage('/tasks', { [TASKS]: [] })
  // Colleagues may have some.
  await screen.findByText(/^No tasks yet\..* Shows only what/)
  await openTaskPage('/tasks', { [TASKS]: refused })
  await screen.findByText(texts.listUnknown)
})

const task = (id: string, title: string, activityKey: string) => ({
  id,
  title,
  activityKey,
  createdAt: '2030-01-01T00:00:00Z',
})

test('a task is found by its title or activity, however its letters are marked', async () => {
  const rows = [task('1', 'أعمال اللحام', 'HOT_WORK'), task('2', 'Sweep', 'NOISE')]
  await openTaskPage('/tasks', { [TASKS]: rows })
  await screen.findByText('Sweep')
  // Gives the ids in the order of the rows, whatever order the table shows them in.
  const idsFound = (search: string) => {
    fireEvent.change(screen.getByLabelText(texts.searchLabel), { target: { value: search } })
    return rows.filter(({ title }) => screen.queryByText(title)).map(({ id }) => id)
  }
  // The first search lacks the hamza of the stored title, and the second ends in a space and
  // matches only the activity, as "Sweep" has no such word. An empty search finds both.
  expect(['اعمال', 'noise ', 'HOT', '', 'zz'].map(idsFound)).toEqual([['1'], ['2'], ['1'], ['1', '2'], []])
})

test('a title in the other language is shown translated, and found by what is shown', async () => {
  await openTaskPage('/tasks', {
    [TASKS]: [task('1', 'لحام الإطار', 'HOT_WORK')],
    '/functions/v1/translate-texts': { data: { translations: { 'لحام الإطار': 'Weld the frame' } } },
  })
  await screen.findByText('Weld the frame')
  // The stored title is Arabic, so "frame" can match only its translation.
  fireEvent.change(screen.getByLabelText(texts.searchLabel), { target: { value: 'frame' } })
  screen.getByText('Weld the frame')
})

const SIMILAR = 'find_similar_approved_norva_site_safety_tasks'

// A failed lookup counts like an empty one: it must not keep anybody from planning the work.
test.each([
  ['approved work to look at', [{ task_id: 't9', title: 'Last tower' }], 'Last tower'],
  ['none', [], 'opened /tasks/new/ladders-stairways'],
  ['no answer about it', refused, 'opened /tasks/new/ladders-stairways'],
])('choosing an activity with %s', async (_, similar, shown) => {
  const activities = [{ activityKey: 'LADDERS_STAIRWAYS', name: 'Ladders', nameAr: 'السلالم' }]
  await openTaskPage('/tasks/new', { '/rest/v1/safety_activities': activities, [SIMILAR]: similar })
  fireEvent.click(await screen.findByRole('button', { name: 'Ladders' }))
  await screen.findByText(shown)
})
