/*
 * Renders the wizard at a given step with a bare page object and checks what a reader can enter,
 * what is sent to the repository and what outlives a closed form. The calls that matter to a test
 * are replaced by spies on permitRepository. As onStep does nothing here, the wizard stays on its
 * step even after it has stored something.
 */
import { cleanup, fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fail, ok, UNANSWERED } from '@/core/serviceResult'
import { showTo } from '@/testing/showTo'
import type { Permit } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import type { PermitPage } from '../usePermitPage'
import { PermitWizard } from './PermitWizard'

// The wizard scrolls the surrounding main element to its top on a new step; this keeps that call
// harmless where the test DOM does not implement it.
beforeEach(() => {
  Element.prototype.scrollTo = () => {}
})
afterEach(() => vi.unstubAllGlobals())

const PERMIT = {
  id: 'P',
  permitType: 'HOT_WORK',
  validFrom: '2031-01-01T06:00:00Z',
  validTo: '2031-01-01T14:00:00Z',
  details: {},
  checks: [],
  workers: [],
  assets: [],
}
/**
 * This act runs the operation at once and reports its success. It ignores the third argument, so
 * what the wizard does after creating a permit does not run in these tests.
 */
const PAGE = {
  act: async (_key: string, operation: () => Promise<{ success: boolean }>) => (await operation()).success,
  permits: [],
  plans: [],
}

const show = (permit: object | undefined, step: number) =>
  showTo(
    {},
    <MemoryRouter>
      <PermitWizard
        permit={permit as Permit | undefined}
        page={PAGE as unknown as PermitPage}
        step={step}
        onStep={() => {}}
        onCreated={() => {}}
        onClose={() => {}}
      />
    </MemoryRouter>,
    {},
  )

const showSent = (step: number) => show({ ...PERMIT, status: 'SUBMITTED' }, step)

// Only the start is typed and the end stays as proposed: a start in 2099 lies after it and is
// marked wrong, one in 2020 lies before it and is accepted.
test.each([
  ['2099-01-05T08:00', true],
  ['2020-01-05T08:00', false],
])('a new permit that begins on %s says at its end that it lies before that: %s', async (from, isWrong) => {
  await show(undefined, 0)
  fireEvent.change(screen.getByLabelText(/^From/), { target: { value: from } })
  expect(screen.getByLabelText(/^To\b/).getAttribute('aria-invalid')).toBe(String(isWrong))
  expect(screen.queryByText('A valid period is required.') !== null).toBe(isWrong)
})

test('the area offers those of open cold permits, as they were typed', async () => {
  const cold = ['Tank 4', 'Tank 4', null].map((area, place) => ({ id: String(place), area }))
  vi.spyOn(permitRepository, 'coldPermits').mockResolvedValue(ok(cold as never))
  await show(undefined, 0)
  // Two permits share "Tank 4" and the third has no area, so one option is left of three.
  await waitFor(() => expect(document.querySelectorAll('#permit-areas option')).toHaveLength(1))
})

test('a lift can be drafted before anybody knows its crane', async () => {
  // As this type needs no cold permit, no parent has to be chosen, and the description is all that
  // is missing for a draft.
  const types = [{ permitType: 'LIFTING', requiresColdParent: false }]
  vi.spyOn(permitRepository, 'policies').mockResolvedValue(ok({ types } as never))
  await show(undefined, 0)
  const type = screen.getByLabelText('Permit type')
  await waitFor(() => expect(type.matches(':enabled')).toBe(true))
  fireEvent.change(type, { target: { value: 'LIFTING' } })
  fireEvent.change(screen.getByLabelText(/^Work description/), { target: { value: 'Lift the pump' } })
  const next = screen.getByRole('button', { name: 'Create the draft and continue' })
  expect(next.matches(':enabled')).toBe(true)
})

test('what is changed on the form of a permit that was sent is stored, too', async () => {
  const set = vi.spyOn(permitRepository, 'setDetails').mockResolvedValue(ok(null))
  await showSent(3)
  fireEvent.change(await screen.findByLabelText('Fire watch'), { target: { value: 'Omar' } })
  fireEvent.click(screen.getByRole('button', { name: 'Save and continue' }))
  // The last argument holds the details as they were before the change, which is empty for this
  // permit.
  await waitFor(() => expect(set).toHaveBeenCalledWith('P', { fireWatchName: 'Omar' }, {}))
})

test('whoever types minutes, where a fire watch is asked for in hours, reads how long it would stay', async () => {
  await show(PERMIT, 3)
  fireEvent.change(await screen.findByLabelText('Fire watch hours after work'), { target: { value: '30' } })
  // The field counts hours: 30 typed as minutes means 30 × 60 = 1800 minutes.
  expect(screen.getByText('The fire watch stays 1800 minutes after the work')).toBeTruthy()
})

test('nobody writes another description of work whose permit was sent', async () => {
  await showSent(0)
  // The wizard disables the fieldset around the field. The :disabled selector takes that into
  // account, whereas the input's own disabled property would stay false.
  expect((await screen.findByLabelText(/^Work description/)).matches(':disabled')).toBe(true)
})

/**
 * A draft with a single question, whose stored answer each case chooses.
 */
const asking = (answer: string | null) => ({
  ...PERMIT,
  status: 'DRAFT',
  checks: [{ id: 'Q', section: 'QUESTION', textEn: 'A second supply?', answer, note: null, linkedId: null }],
})

// In the first case "No" is clicked but never sent, and the permit comes back with "YES" from
// somebody else: the stored answer wins. In the second "No" was sent without a reply and then
// corrected to "Yes"; the permit comes back with "NO", which is the reader's own older answer, so
// the correction wins.
test.each([
  ['a colleague has stored since', false, 'YES'],
  ['corrects what was stored without a reply', true, 'NO'],
])('a "Yes" stays that %s', async (_, isSent, stored) => {
  // UNANSWERED leaves open whether the answers arrived, which is what the second case depends on.
  const send = vi
    .spyOn(permitRepository, 'answerChecks')
    .mockResolvedValue(fail('Failed to fetch', UNANSWERED))
  await show(asking(null), 1)
  fireEvent.click(screen.getByRole('button', { name: 'No' }))
  if (isSent) {
    fireEvent.click(screen.getByRole('button', { name: 'Save and continue' }))
    await waitFor(() => expect(send).toHaveBeenCalledOnce())
    fireEvent.click(screen.getByRole('button', { name: 'Yes' }))
  }
  // Unmounting drops the component's state, so the second rendering has only the stored permit and
  // what the form kept elsewhere.
  cleanup()
  await show(asking(stored), 1)
  expect(screen.getByRole('button', { pressed: true }).textContent).toBe('Yes')
})
