/*
 * Drives the card against faked answers, from the places it offers to the body that a save sends.
 * openCard answers the card's three requests and returns the mock behind the saving one, so a test
 * can read what was sent. One test moves a record from closed places to an active project and then
 * to none; the other lets the lookup of its place fail.
 */
import { fireEvent, render, screen, within } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { answerRequests } from '@/testing/answering'
import { ScopeCard } from './ScopeCard'

afterEach(() => vi.unstubAllGlobals())

/**
 * Each kind has one active and two closed places. The first test puts the record on one closed
 * place of each kind, and the other closed one shows what must be left out. Only p1 has a site.
 */
const PLACES = {
  sites: [
    { id: 's1', name: 'Quay', status: 'ACTIVE' },
    { id: 's2', name: 'Yard', status: 'CLOSED' },
    { id: 's3', name: 'Depot', status: 'CLOSED' },
  ],
  projects: [
    { id: 'p1', name: 'Quay wall', code: 'Q-1', status: 'ACTIVE', siteId: 's1' },
    { id: 'p2', name: 'Old yard', code: null, status: 'CLOSED', siteId: null },
    { id: 'p3', name: 'Older yard', code: null, status: 'CLOSED', siteId: null },
  ],
}

/**
 * The scope answers the request for the record's row: its two columns, or a whole Response for a
 * failure.
 */
function openCard(scope: unknown) {
  const saved = vi.fn(({ body }: { body: { p_project_id: string; p_site_id: string } }) => ({
    projectId: body.p_project_id,
    siteId: body.p_site_id,
  }))
  answerRequests({
    '/rest/v1/rpc/list_norva_site_safety_projects': PLACES,
    '/rest/v1/safety_tasks': scope,
    '/rest/v1/rpc/set_norva_site_safety_record_scope': saved,
  })
  render(
    <MemoryRouter>
      <ScopeCard type="TASK" id="t1" canEdit />
    </MemoryRouter>,
  )
  return saved
}

const optionsOf = (label: string) =>
  within(screen.getByLabelText(label))
    .getAllByRole('option')
    .map(({ textContent }) => textContent)

test('a record keeps the closed places that it lies on, and a project decides its site', async () => {
  const saved = openCard({ project_id: 'p2', site_id: 's2' })
  const project = await screen.findByLabelText<HTMLSelectElement>('Project')
  const site = screen.getByLabelText<HTMLSelectElement>('Site')
  const save = screen.getByRole<HTMLButtonElement>('button', { name: 'Save' })
  // Older yard and Depot are closed and not the record's own, so neither is offered. A code goes
  // before the name, as in Q-1; Old yard has none.
  expect(optionsOf('Project')).toEqual(['No project', 'Old yard', 'Q-1 - Quay wall'])
  expect(optionsOf('Site')).toEqual(['No site', 'Quay', 'Yard'])
  expect(save.disabled).toBe(true)

  fireEvent.change(project, { target: { value: 'p1' } })
  // p1 lies on s1, so the site moves from s2 to s1 and can no longer be chosen by hand.
  expect([site.value, site.disabled, save.disabled]).toEqual(['s1', true, false])
  fireEvent.click(save)
  await screen.findByText('Project and site saved.')
  expect(saved.mock.calls[0]![0].body).toEqual({
    p_type: 'TASK',
    p_id: 't1',
    p_project_id: 'p1',
    p_site_id: 's1',
  })
  // Without a project the site keeps s1 but is free to be changed again.
  fireEvent.change(project, { target: { value: '' } })
  expect([site.value, site.disabled]).toEqual(['s1', false])
})

test('where a record lies cannot be overwritten before it is known', async () => {
  openCard(Response.json({ message: 'RECORD NOT FOUND' }, { status: 404 }))
  await screen.findAllByText('Record not found.')
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull()
})
