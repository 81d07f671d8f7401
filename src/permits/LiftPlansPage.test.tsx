/*
 * Renders the lift plans page against faked backend calls and follows a plan through revision, a
 * change of permit and a change of crane. Where a plan changes during a test, the fake list reads
 * an array that the test alters, so the next request brings the new state.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { LiftPlansPage } from './LiftPlansPage'

afterEach(() => vi.unstubAllGlobals())

/**
 * The lists are empty and not left out, since the page reads the length of gaps for each plan.
 */
const plan = (id: string, status: string) => ({
  id,
  status,
  title: `Pump ${id}`,
  planNumber: 'LP-0001',
  seen: {},
  details: {},
  personnel: [],
  prestartChecks: [],
  calculations: [],
  gaps: [],
  workingPermits: [],
})

test('whoever revises a lift plan goes on to its new revision', async () => {
  const plans = [plan('old', 'APPROVED')]
  await showTo(
    { role: 'supervisor' },
    <MemoryRouter>
      <LiftPlansPage />
    </MemoryRouter>,
    {
      list_norva_site_safety_lift_plans: () => ({ plans }),
      transition_norva_site_safety_lift_plan: () => {
        // Changes the array in place, because the list above answers from this same one: the old
        // plan stays as superseded and the draft joins it.
        plans.splice(0, 1, plan('old', 'SUPERSEDED'), plan('new', 'DRAFT'))
        return { success: true, revisionId: 'new' }
      },
    },
  )
  fireEvent.click(await screen.findByRole('button', { name: /Pump old/ }))
  fireEvent.change(await screen.findByLabelText(/^Note/), { target: { value: 'Heavier' } })
  fireEvent.click(screen.getByRole('button', { name: 'Create revision' }))
  // Focus shows that the page went on to the revision, and did not merely list it.
  await waitFor(() => expect(document.activeElement?.textContent).toContain('Pump new'))
})

test('a plan that waits for the approval of another crane can be given another permit, and says nothing else anew', async () => {
  await showTo(
    { role: 'employee' },
    <MemoryRouter initialEntries={['/?focus=sent-back']}>
      <LiftPlansPage />
    </MemoryRouter>,
    {
      list_norva_site_safety_lift_plans: () => ({
        plans: [{ ...plan('sent-back', 'REVIEWED'), lacksPermit: true }],
      }),
    },
  )
  fireEvent.click(await screen.findByRole('button', { name: 'Lifting permit' }))
  await screen.findByRole('combobox', { name: 'Lifting permit' })
  // The form offers the permit alone: the title cannot be edited at this stage.
  expect(screen.queryByRole('textbox', { name: /^Title/ })).toBeNull()
})

const withCrane = (status: string, crane: string) => ({
  ...plan('pump', status),
  permitId: 'permit',
  machines: [crane],
})

/**
 * Text inside a closed fold is found as well, so finding the crane proves nothing about whether it
 * can be read.
 */
const isShown = async (crane: string) => (await screen.findByText(crane)).closest('details')!.open

test('whoever comes back to a plan that waits for the approval of another crane reads which', async () => {
  const plans = [withCrane('APPROVED', 'Crane A')]
  await showTo(
    { role: 'admin' },
    <MemoryRouter initialEntries={['/?focus=pump']}>
      <LiftPlansPage />
    </MemoryRouter>,
    { list_norva_site_safety_lift_plans: () => ({ plans }) },
  )
  expect(await isShown('Crane A')).toBe(false)
  plans[0] = withCrane('REVIEWED', 'Crane B')
  // Stands for the reader's return to the page. Crane B can only appear once the list has been
  // asked for again.
  document.dispatchEvent(new Event('visibilitychange'))
  expect(await isShown('Crane B')).toBe(true)
})
