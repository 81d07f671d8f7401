/*
 * Shows the approval panel to a simulated viewer, whose id is "me", and checks what it offers,
 * asks and sends. The show helper lays a partial state over DRAFT, answers the backend's functions
 * by name, and hands back the callbacks together with the requests that were made. The state it
 * passes stays fixed, so a test that needs the record to change after an action uses SelfApproving
 * instead. Most of what is checked arrives asynchronously, hence the waiting before a list is used
 * or a dialog read.
 */
import { screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { ApprovalPanel, type ApprovalState } from './ApprovalPanel'
import { showTo } from '@/testing/showTo'

afterEach(() => vi.unstubAllGlobals())

/**
 * Its author is not the viewer "me" and nobody stands under seen, so a plain draft gives no cause
 * to ask about the viewer's own writing.
 */
const DRAFT: ApprovalState = {
  status: 'DRAFT',
  approvalLevel: null,
  canEdit: true,
  createdBy: 'author',
  seen: {},
  finalApproverId: null,
  finalApproverName: null,
}

/**
 * Both are names of backend functions, used as keys of the answers and, with a path before it, to
 * look for a request.
 */
const APPROVERS = 'list_norva_site_safety_final_approvers'
const SUBMIT = 'submit_norva_site_safety_for_final_approval'

async function show(
  state: Partial<ApprovalState>,
  {
    isOwner = false,
    answers = {},
    asks = '',
    onFinalDecision = vi.fn(async () => ok()),
    saveFirst = async (): Promise<ServiceResult> => ok(),
  } = {},
) {
  const onChanged = vi.fn()
  const onSelfApprove = vi.fn(async () => ok())
  const panel = (
    <ApprovalPanel
      recordType="RISK_ASSESSMENT"
      recordId="r1"
      state={{ ...DRAFT, ...state }}
      draftStatuses={['DRAFT']}
      asks={asks}
      saveFirst={saveFirst}
      onSelfApprove={onSelfApprove}
      onFinalDecision={onFinalDecision}
      onChanged={onChanged}
    />
  )
  // The viewer is among the approvers on purpose: the panel has to leave them out of the choice
  // itself.
  const people = [
    { id: 'me', name: 'Me', role: 'admin' },
    { id: 'helen', name: 'Helen', role: 'reviewer' },
  ]
  const asked = await showTo({ isOwner }, panel, { [APPROVERS]: people, ...answers })
  return { onChanged, onFinalDecision, onSelfApprove, asked }
}

const SELF = 'Approve (self-approval)'
const SEND_ON = 'Submit for final approval'
const DECIDE = ['Give final approval', 'Return for revision']

// Each row holds a title, the changes to DRAFT, whether the viewer owns the account, and the
// buttons expected in their order. The second row shows that ownership does not stand in for
// canEdit on a draft, while the last shows that an owner may decide in place of the chosen
// approver.
test.each<[string, Partial<ApprovalState>, boolean, string[]]>([
  ['a draft, to whoever may edit it', {}, false, [SELF, SEND_ON]],
  ['a draft, to whoever only reads it', { canEdit: false }, true, []],
  ['a record that its author approved', { status: 'APPROVED', approvalLevel: 'SELF' }, false, [SEND_ON]],
  ['a record that is finally approved', { status: 'APPROVED', approvalLevel: 'FINAL' }, true, []],
  ['one that waits for somebody else', { status: 'UNDER_REVIEW', finalApproverId: 'helen' }, false, []],
  ['one that waits for the viewer', { status: 'UNDER_REVIEW', finalApproverId: 'me' }, false, DECIDE],
  ['one that waits, to the owner', { status: 'UNDER_REVIEW', finalApproverId: 'helen' }, true, DECIDE],
])('offers for %s only what can be done', async (_, state, isOwner, offered) => {
  await show({ finalApproverName: 'Helen', ...state }, { isOwner })
  expect(screen.queryAllByRole('button').map(({ textContent }) => textContent)).toEqual(offered)
  const isAwaited = screen.queryByText('Awaiting final approval from Helen') !== null
  expect(isAwaited).toBe(state.status === 'UNDER_REVIEW')
  // The sentence of refusal belongs to one case of the table: a record that waits while the viewer
  // gets no buttons. With Helen as approver it is there for "me", and gone once the same viewer is
  // the owner.
  const isHeldUp = screen.queryByText(/^Only the chosen approver/) !== null
  expect(isHeldUp).toBe(isAwaited && offered.length === 0)
})

// The first answer is a refusal with status 400, the second a success. Between them nothing is
// chosen or typed again, so the approver and the note in the last request prove that the form kept
// both.
test('sends a record to somebody else, and keeps the form when that is refused', async () => {
  const answer = vi.fn<(request: { body: unknown }) => unknown>(() =>
    Response.json({ message: 'NOT ALLOWED' }, { status: 400 }),
  )
  const { onChanged } = await show({}, { answers: { [SUBMIT]: answer } })
  const user = userEvent.setup()
  await user.click(screen.getByRole('button', { name: SEND_ON }))
  const choice = screen.getByRole('combobox', { name: 'Final approver' })
  // The text of a select is that of its options in a row: the dash of the empty choice, then
  // Helen. "Me" is missing because the panel filters out the viewer, and the wait is for the list
  // to load.
  await waitFor(() => expect(choice.textContent).toBe('—Helen · Reviewer'))
  await user.selectOptions(choice, 'helen')
  await user.type(screen.getByLabelText('Note to the approver (optional)'), 'Soon')
  await user.click(screen.getByRole('button', { name: 'Send' }))
  await user.click(await screen.findByRole('button', { name: 'OK' }))
  // It is read again, since somebody else may have changed it.
  expect(onChanged).toHaveBeenCalledOnce()

  // From here the same request succeeds, which closes the form and calls onChanged a second time.
  answer.mockReturnValue({ success: true })
  await user.click(screen.getByRole('button', { name: 'Send' }))
  await waitFor(() => expect(onChanged).toHaveBeenCalledTimes(2))
  expect(answer.mock.lastCall![0].body).toEqual({
    p_record_type: 'RISK_ASSESSMENT',
    p_record_id: 'r1',
    p_approver_id: 'helen',
    p_note: 'Soon',
  })
  expect(screen.queryByRole('combobox')).toBeNull()
})

/**
 * The viewer did not create this record but stands under seen, which is enough for the panel to
 * say that they wrote part of it.
 */
const MINE = { status: 'UNDER_REVIEW', finalApproverId: 'me', seen: { me: '2026-01-31T10:00:00Z' } }

test.each<[string, Partial<ApprovalState>, string[]]>([
  [SELF, {}, ['To confirm: 86']],
  [SEND_ON, {}, ['To confirm: 86']],
  ['Give final approval', MINE, ['To confirm: 86', 'You wrote part of this.']],
])('the first press of "%s" shows what somebody has to know', async (name, state, sentences) => {
  const { onSelfApprove, onFinalDecision } = await show(state, { asks: 'To confirm: 86' })
  const user = userEvent.setup()
  const button = screen.getByRole('button', { name })
  await user.click(button)
  for (const sentence of sentences) expect(screen.getByRole('alert').textContent).toContain(sentence)
  expect(screen.queryByRole('combobox')).toBeNull()
  // The first press may do no more than ask: neither callback has run and no form is open.
  expect([...onSelfApprove.mock.calls, ...onFinalDecision.mock.calls]).toEqual([])
  await user.click(button)
  const form = screen.queryAllByRole('combobox')
  // After the second press exactly one thing has happened, whichever button it was. Self-approval
  // and the final decision add one call, and sending on adds the one combobox of its form.
  expect([...onSelfApprove.mock.calls, ...onFinalDecision.mock.calls, ...form]).toHaveLength(1)
})

/**
 * Keeps the state as a page would: onChanged turns the draft into a self-approved record, so the
 * panel is drawn again with another status.
 */
function SelfApproving() {
  const [state, setState] = useState(DRAFT)
  return (
    <ApprovalPanel
      recordType="RISK_ASSESSMENT"
      recordId="r1"
      state={state}
      draftStatuses={['DRAFT']}
      asks="To confirm: 86"
      onSelfApprove={async () => ok()}
      onFinalDecision={async () => ok()}
      onChanged={() => setState({ ...DRAFT, status: 'APPROVED', approvalLevel: 'SELF' })}
    />
  )
}

test('whoever approves a record after all is no longer asked whether to send it on', async () => {
  await showTo({}, <SelfApproving />, { [APPROVERS]: [] })
  const user = userEvent.setup()
  // The first press leaves the question of the sending button open, and the next two ask about and
  // carry out self-approval. The new status gives the sending button a new key, so it starts
  // afresh and its question goes.
  for (const name of [SEND_ON, SELF, SELF]) await user.click(screen.getByRole('button', { name }))
  await screen.findByText('Self-approved')
  expect(screen.queryByRole('alert')).toBeNull()
})

test('returns a record only with a reason', async () => {
  // A failure without a message makes the panel fall back on its general sentence, which the last
  // line looks for.
  const onFinalDecision = vi.fn(async () => fail(''))
  await show({ status: 'UNDER_REVIEW', finalApproverId: 'me' }, { onFinalDecision })
  const user = userEvent.setup()
  const returning = screen.getByRole<HTMLButtonElement>('button', { name: 'Return for revision' })
  const note = screen.getByRole('textbox')
  // Blanks do not count as a reason. They stay in the field, though, and what is typed next
  // follows them, so the decision receives the note untrimmed, with two leading spaces.
  await user.type(note, '  ')
  expect(returning.disabled).toBe(true)
  await user.type(note, 'No rescue plan')
  await user.click(returning)
  expect(onFinalDecision).toHaveBeenCalledWith('RETURN', '  No rescue plan')
  expect((await screen.findByRole('alertdialog')).textContent).toContain('The action could not be completed.')
})

test('neither approves nor sends what could not be saved before', async () => {
  const { onSelfApprove, asked } = await show({}, { saveFirst: async () => fail('No network') })
  const user = userEvent.setup()
  await user.click(screen.getByRole('button', { name: SELF }))
  // The failed saving is reported in a dialog, which has to be closed first so that the dialog
  // found at the end belongs to the second attempt.
  await user.click(await screen.findByRole('button', { name: 'OK' }))
  await user.click(screen.getByRole('button', { name: SEND_ON }))
  // Helen can be selected only after the list of approvers has arrived.
  await screen.findByRole('option', { name: /Helen/ })
  await user.selectOptions(screen.getByRole('combobox', { name: 'Final approver' }), 'helen')
  await user.click(screen.getByRole('button', { name: 'Send' }))
  expect((await screen.findByRole('alertdialog')).textContent).toContain('No network')
  expect(onSelfApprove).not.toHaveBeenCalled()
  // The name of the function must not turn up among the requests: a failed saving stops the
  // submission before the backend is asked.
  expect(asked).not.toContain(`/rest/v1/rpc/${SUBMIT}`)
})
