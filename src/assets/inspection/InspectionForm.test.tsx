/*
 * Drives the inspection form through its screen, with backend answers given to showTo and the
 * offline queue running on a fake IndexedDB. A case renders with show, fills the job title and
 * declaration with sign, and presses the button with finish. The cases cover who performed the
 * inspection, a next date that midnight overtakes, leaving the form while it is being sent, and
 * the warnings beside the items.
 */
import 'fake-indexeddb/auto'
import { cleanup, fireEvent, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { listPendingInspections, subscribeToQueue } from '@/offline/offlineQueue'
import { showTo } from '@/testing/showTo'
import type { InspectionTemplateItem } from '../assetRecords'
import { InspectionForm } from './InspectionForm'

afterEach(() => {
  // The mock is shared by the cases, and one of them expects that it was not called. It is
  // declared further down, which works because this hook runs after the module has loaded.
  onRecorded.mockClear()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

const onRecorded = vi.fn()

/**
 * Answers are spread last, so a case can replace the default identity as well as add calls. Each
 * form gets a capture id of its own.
 */
const show = (answers = {}, suggestedNextDue = '', items: InspectionTemplateItem[] = []) =>
  showTo(
    {},
    <InspectionForm
      asset={{ id: 'sling', name: 'Chain sling', assetCode: 'S-1', typeId: 'slings' }}
      template={{ id: 'checklist', name: 'Slings', nameAr: 'حبال', version: 1 }}
      items={items}
      inspectors={[]}
      suggestedNextDue={suggestedNextDue}
      isInspectionRequired
      isScheduled
      begun={{ id: crypto.randomUUID(), startedAt: '2030-05-06T10:20:00Z', entered: null }}
      onQueued={vi.fn()}
      onRecorded={onRecorded}
    />,
    { get_my_norva_site_safety_identity: { personNumber: 'P-0001', signature: { version: 1 } }, ...answers },
  )

async function sign() {
  fireEvent.change(screen.getByLabelText(/job title/i), { target: { value: 'Foreman' } })
  fireEvent.click(screen.getByLabelText(/declare/i))
  // The signature arrives after the first render. Without this wait, finish could read none and
  // the form would refuse for want of a declaration.
  await screen.findByLabelText(/my approved signature/i)
}

const finish = () => fireEvent.click(screen.getByRole('button', { name: 'Complete inspection' }))

test('whoever enters what somebody else inspected neither signs for them nor lends them a job title', async () => {
  await show()
  const mine = /my approved signature/i
  const jobTitle = screen.getByLabelText(/job title/i)
  fireEvent.change(jobTitle, { target: { value: 'Foreman' } })
  expect(await screen.findByLabelText(mine)).toHaveProperty('checked', true)
  // Pressing the kind that is already chosen must leave the typed job title alone.
  fireEvent.click(screen.getByRole('button', { name: 'I did' }))
  expect(jobTitle).toHaveProperty('value', 'Foreman')
  for (const inspector of ['Another team member', 'External inspector']) {
    fireEvent.click(screen.getByRole('button', { name: inspector }))
    expect(screen.queryByLabelText(mine)).toBe(null)
    // A signature is still asked for, just not the inspector's own approved one.
    expect(screen.getByRole('img', { name: /signature/i })).toBeTruthy()
    expect(jobTitle).toHaveProperty('value', '')
  }
})

test.each([
  ['2030-05-06T23:50', '2030-05-07'],
  ['2030-05-07T00:10', null],
])(
  'an inspection that was begun on the evening of the 6th and ends at %s sends as its next date %s',
  async (end, due) => {
    // Only Date is faked: waitFor and the queue still need timers that run.
    vi.useFakeTimers({ now: new Date('2030-05-06T23:40'), toFake: ['Date'] })
    const record = vi.fn(() => ({ inspectionId: 'i1' }))
    await show({ record_norva_site_safety_asset_inspection: record }, '2030-05-07')
    await sign()
    // At 23:50 it is still the day of the suggestion, so 2030-05-07 is sent. At 00:10 it is the
    // 7th: the untouched suggestion no longer counts and null goes out, where the old date would
    // have been refused as not later than today.
    vi.setSystemTime(new Date(end))
    finish()
    const sent = expect.objectContaining({ body: expect.objectContaining({ p_next_due_at: due }) })
    await waitFor(() => expect(record).toHaveBeenCalledWith(sent))
  },
)

/** Leaves the form while the inspection is being sent, until the backend has given this answer. */
const goOnBefore = (answer: object) =>
  new Promise((resolve) => {
    // Runs as the backend's answer to the sending: the form is unmounted before the answer
    // arrives, and the promise resolves after the next change of the queue. The timeout lets the
    // work already under way finish first.
    const goOn = () => {
      cleanup()
      subscribeToQueue(() => setTimeout(resolve))
      return answer
    }
    void show({ record_norva_site_safety_asset_inspection: goOn }).then(sign).then(finish)
  })

test('whoever goes on while their inspection is sent is not taken back', async () => {
  await goOnBefore({ inspectionId: 'i1' })
  expect(onRecorded).not.toHaveBeenCalled()
})

test('an inspection that is refused once its form is gone waits with the reason', async () => {
  // No form is left to show the refusal, so the queue has to keep it.
  const message = 'NO ACTIVE TEMPLATE FOR THIS ASSET TYPE'
  await goOnBefore(Response.json({ message }, { status: 400 }))
  expect(await listPendingInspections()).toContainEqual(
    expect.objectContaining({ status: 'failed', error: message }),
  )
})

test('an inspector reads what blocks the use, and what is only recorded', async () => {
  const item = {
    nameAr: null,
    description: null,
    isRequired: true,
    evidenceRequired: false,
    certificateRequired: false,
  }
  // Both items have the same impact and differ in answer type: the pass-or-fail item warns that it
  // blocks the use, the date that it is only recorded.
  const items = (['PASS_FAIL', 'DATE'] as const).map((answerType, position) => ({
    ...item,
    id: answerType,
    name: answerType,
    position,
    answerType,
    impact: 'ASSET_USE_BLOCKING' as const,
  }))
  await show({}, '', items)
  expect(screen.getAllByText('Blocks asset use')).toHaveLength(1)
  expect(screen.getAllByText(/This answer is only recorded/)).toHaveLength(1)
})
