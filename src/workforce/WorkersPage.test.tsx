/*
 * Draws the workers page opened at one worker and checks what can be done with his credentials,
 * trainings and requirements. RAMI is the common starting point, and tests that need another
 * credential or a gap pass their own answers, which replace the usual list of workers. Where
 * something is saved, the test reads the fields that were sent and not just the form.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { WorkersPage } from './WorkersPage'

afterEach(() => vi.unstubAllGlobals())

/**
 * The stored status and the state that is shown can differ, as with Rigger, who is ACTIVE and
 * VALID. Left out, the state repeats the status.
 */
const credential = (name: string, status: string, state = status) => ({
  id: name,
  name,
  kind: 'TRAINING',
  status,
  state,
})

/**
 * One credential is active and one suspended, so that both taking away and giving back have
 * something to act on.
 */
const RAMI = {
  id: 'w1',
  fullName: 'Rami',
  employerType: 'OWN',
  status: 'ACTIVE',
  contractorStatus: null,
  lastMedicalExam: null,
  credentials: [credential('Rigger', 'ACTIVE', 'VALID'), credential('Driver', 'SUSPENDED')],
  requirementGaps: [],
}

/** Opens the page at this worker, as a notification or a scanned card does. */
const showRami = (viewer: { isOwner?: boolean }, answers: Record<string, unknown> = {}) =>
  showTo(
    viewer,
    <MemoryRouter initialEntries={['/workers?focus=w1']}>
      <WorkersPage />
    </MemoryRouter>,
    { list_norva_site_safety_workers: [RAMI], ...answers },
  )

// For the owner, the first three actions belong to the active Rigger and the last two to the
// suspended Driver. A writer can withdraw the active one and gets nothing for the suspended one.
test.each([
  { who: 'a writer', isOwner: false, actions: ['Withdraw'] },
  { who: 'the owner', isOwner: true, actions: ['Withdraw', 'Suspend', 'Revoke', 'Reinstate', 'Revoke'] },
])('$who may take and give back credentials: $actions', async ({ isOwner, actions }) => {
  await showRami({ isOwner })
  // Each credential has its own button, so all are opened before the actions are collected.
  for (const button of await screen.findAllByRole('button', { name: 'Change status' }))
    fireEvent.click(button)
  const offered = screen.getAllByRole('button', { name: /^(Withdraw|Suspend|Revoke|Reinstate)$/ })
  expect(offered.map(({ textContent }) => textContent)).toEqual(actions)
  // Opening the choice is not enough to act: each action starts out disabled.
  expect(offered.every((button) => (button as HTMLButtonElement).disabled)).toBe(true)
})

test('a training that was not passed issues no credential, also when that was a slip', async () => {
  const sent: unknown[] = []
  await showRami(
    {},
    {
      record_norva_site_safety_training: ({ body }: { body: { p_fields: object } }) => {
        sent.push(body.p_fields)
        return {}
      },
    },
  )
  fireEvent.click(await screen.findByText('Training records'))
  fireEvent.click(screen.getByRole('button', { name: 'Record training' }))
  const issue = screen.getByLabelText<HTMLInputElement>(/^Issue the credential/)
  expect(issue.checked).toBe(true)
  // Failing does two things to the box: it removes the tick and locks it.
  fireEvent.change(screen.getByLabelText('Assessment'), { target: { value: 'FAIL' } })
  expect([issue.checked, issue.disabled]).toEqual([false, true])
  fireEvent.change(screen.getByLabelText('Assessment'), { target: { value: 'PASS' } })
  // Passing unlocks the box but does not put the tick back. Somebody who chose FAIL by mistake has
  // to tick it again to issue a credential.
  expect([issue.checked, issue.disabled]).toEqual([false, false])
  // The selector keeps the lookup to input fields, whatever else has a label that begins with
  // Training.
  fireEvent.change(screen.getByLabelText(/^Training/, { selector: 'input' }), {
    target: { value: 'Slinging' },
  })
  fireEvent.change(screen.getByLabelText(/^Date attended/), { target: { value: '2026-01-01' } })
  fireEvent.click(screen.getByRole('button', { name: 'Save training' }))
  // The box was left as it was after the slip, so the training is saved as passed but without a
  // credential.
  await waitFor(() => expect(sent).toMatchObject([{ title: 'Slinging', issueCredential: false }]))
})

/**
 * Reads both selects together, so one comparison shows whether kind and activity were taken over
 * as a pair.
 */
const chosenKind = () =>
  ['Kind', 'Competent for activity'].map((label) => screen.getByLabelText<HTMLSelectElement>(label).value)

test('a certificate that is renewed by its name keeps its kind and activity, but not while somebody types', async () => {
  // Kind and activity both differ from what the form starts with, TRAINING and nothing, so a
  // takeover cannot go unnoticed.
  const induction = { ...credential('Site induction', 'ACTIVE'), kind: 'INDUCTION', activityKey: 'HOT_WORK' }
  await showRami({}, { list_norva_site_safety_workers: [{ ...RAMI, credentials: [induction] }] })
  fireEvent.click(await screen.findByRole('button', { name: 'Add certificate or training' }))
  const name = screen.getByLabelText(/^Name/)
  // The name matches here, but the field has not been left. Somebody typing "Site induction level
  // 2" passes through this very text, and the kind must not change on the way.
  fireEvent.change(name, { target: { value: 'Site induction' } })
  expect(chosenKind()).toEqual(['TRAINING', ''])
  fireEvent.change(name, { target: { value: 'Site induction level 2' } })
  // Leaving the field with a name that matches no credential changes nothing either.
  fireEvent.blur(name)
  expect(chosenKind()).toEqual(['TRAINING', ''])
  fireEvent.change(name, { target: { value: 'Site induction' } })
  // The same name as before now takes effect, because the field is left with it.
  fireEvent.blur(name)
  expect(chosenKind()).toEqual(['INDUCTION', 'HOT_WORK'])
})

test('a worker who misses a requirement shows what it asks for', async () => {
  // The second requirement is the same but for its id, and the worker's gap names r1.
  const requirement = {
    id: 'r1',
    titleEn: "Crane operator's licence",
    credentialKind: 'LICENSE',
    activityKey: 'LIFTING',
    active: true,
  }
  await showRami(
    {},
    {
      list_norva_site_safety_workers: [
        { ...RAMI, requirementGaps: [{ requirementId: 'r1', titleEn: requirement.titleEn }] },
      ],
      list_norva_site_safety_competency_requirements: [requirement, { ...requirement, id: 'r2' }],
    },
  )
  // findByText fails on two matches, so this also shows that r2 was not listed. The text joins the
  // title with the words for the kind and the activity.
  expect(await screen.findByText("Crane operator's licence: Licence + Lifting Operations")).toBeTruthy()
})
