/*
 * Renders NextStep with hand-made permits and checks what a reader sees and, for a stop of work,
 * what is sent. Each test hands showTo the reader, the element and the answers of the backend,
 * keyed by the name of the call. Permits and pages are partial objects, hence the casts. The first
 * test takes a stop through a lost network and back; the others follow refusals, warnings and
 * conditions, on the card and in the form that opens from it.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { unreached } from '@/testing/answering'
import { showTo } from '@/testing/showTo'
import type { PermitPart } from '../card/PermitCard'
import { NextStep } from './NextStep'

afterEach(() => {
  // The first test fakes timers and the network state; left in place, they would reach into the
  // tests after it.
  vi.useRealTimers()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

test('a stop of work without a network is sent until it arrives, and whoever stopped it knows', async () => {
  // Just these two timers are faked, and they still run on with real time, so that the findBy and
  // waitFor calls below do not hang.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const heard: string[] = []
  let isReached = false
  const part = {
    permit: {
      id: 'p1',
      status: 'ACTIVE',
      blockers: [],
      responsibilities: [],
      steps: [{ step: 'SUSPEND' }],
      route: [],
      warnings: [],
      conditions: [],
      details: {},
    },
    page: {
      // Calling done is what closes the form: NextStep does not show a stop as waiting while its
      // own form "suspend" is open.
      act: async (_: string, operation: () => Promise<unknown>, done: () => void) => {
        await operation()
        done()
      },
    },
  } as unknown as PermitPart
  await showTo(
    { isOwner: true },
    <MemoryRouter>
      <NextStep {...part} onFillIn={vi.fn()} />
    </MemoryRouter>,
    {
      // Each attempt leaves its key here, whether or not it is answered.
      transition_norva_site_safety_permit: ({ body }: { body: { p_idempotency_key: string } }) => {
        heard.push(body.p_idempotency_key)
        return isReached ? { success: true } : unreached
      },
    },
  )
  fireEvent.click(screen.getByRole('button', { name: 'Stop work' }))
  fireEvent.click(screen.getByRole('button', { name: 'Confirm' }))
  await screen.findByText(/^Your stop of work has not arrived yet/)
  // While the stop waits, NextStep offers no steps at all, so nobody can press it a second time.
  expect(screen.queryByRole('button')).toBeNull()

  isReached = true
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true)
  await vi.advanceTimersByTimeAsync(5000)
  await waitFor(() => expect(screen.queryByText(/has not arrived yet/)).toBeNull())
  // One distinct key means that the repeated attempts ask for one and the same stop. It would be
  // 0, and fail, had nothing been sent.
  expect(new Set(heard).size).toBe(1)
})

test('why a permit came back is read in the reader’s language', async () => {
  const route = [{ decision: 'RETURNED', assigneeName: 'Amr', note: 'الأرض تحت الونش لينة' }]
  const nothing = { blockers: [], responsibilities: [], steps: [], warnings: [], conditions: [], details: {} }
  const permit = { ...nothing, id: 'p1', status: 'DRAFT', route }
  await showTo(
    {},
    <MemoryRouter>
      <NextStep permit={permit as never} page={{} as never} onFillIn={vi.fn()} />
    </MemoryRouter>,
    {
      '/functions/v1/translate-texts': {
        data: { translations: { 'الأرض تحت الونش لينة': 'The ground under the crane is soft' } },
      },
    },
  )
  expect(await screen.findByText('The ground under the crane is soft')).toBeTruthy()
})

test.each([
  ['REJECTED', true, false],
  ['APPROVED', false, false],
  ['RETURNED', true, true],
])(
  'whoever waits for the next step reads that the last round was %s: %s, and who else can take it: %s',
  async (decision, isTold, canManage) => {
    // The second entry is still undecided, so the first one is the last decision and settles what
    // is shown.
    const route = [
      { decision, assigneeName: 'Amr', note: 'No rescue team' },
      { decision: null, assigneeName: 'Sara' },
    ]
    // The page names no reader, so "s" is somebody else, without which the line about their being
    // away would not show for anyone.
    const step = {
      status: 'SUBMITTED',
      currentStage: 'AREA_REVIEW',
      currentAssignee: 's',
      currentAssigneeName: 'Sara',
    }
    const nothing = {
      blockers: [],
      responsibilities: [],
      steps: [],
      warnings: [],
      conditions: [],
      details: {},
    }
    const permit = { ...nothing, id: 'p1', route, ...step }
    await showTo(
      {},
      <MemoryRouter>
        <NextStep permit={permit as never} page={{ canManage } as never} onFillIn={vi.fn()} />
      </MemoryRouter>,
      {},
    )
    expect(screen.queryByText('No rescue team') !== null).toBe(isTold)
    expect(screen.queryByText(/^If they are away/) !== null).toBe(!canManage)
  },
)

/**
 * Matches one warning, one refusal and one condition. A text shown twice counts twice, which is
 * how a repetition is noticed.
 */
const findReasons = () => screen.getAllByText(/^(The project is on hold|No rescue team|Line 3 is live)/)

test('whoever signs reads once, above the signature, what must not be overlooked, who refused it and on which condition it goes on', async () => {
  const lists = {
    gasTests: [],
    isolations: [],
    overlaps: [],
    criticalControls: [],
    handovers: [],
    checks: [],
  }
  const permit = {
    ...lists,
    id: 'p1',
    status: 'SUBMITTED',
    permitNumber: 'PTW-1',
    currentStage: 'AREA_REVIEW',
    blockers: [],
    responsibilities: [],
    details: {},
    steps: [{ step: 'AREA_SIGN' }],
    conditions: [{ typed: 'Line 3 is live', saidAt: '2031-03-04T13:20:00Z' }],
    warnings: [{ code: 'NO_PROJECT_CHOSEN' }, { code: 'PROJECT_ON_HOLD', name: 'Quay' }],
    route: [{ decision: 'REJECTED', assigneeName: 'Amr', note: 'No rescue team' }],
  }
  await showTo(
    {},
    <MemoryRouter>
      <NextStep permit={permit as never} page={{} as never} onFillIn={vi.fn()} />
    </MemoryRouter>,
    {},
  )
  expect(findReasons()).toHaveLength(3)
  // A long one would push "Stop work" off a phone's screen.
  const button = screen.getByRole('button', { name: 'Review, sign and send on' })
  // The position is that of the condition as seen from the button: it has to come after it.
  expect(button.compareDocumentPosition(screen.getByText('Line 3 is live'))).toBe(
    Node.DOCUMENT_POSITION_FOLLOWING,
  )
  // On the card of a workshop it would always stand.
  expect(screen.queryByText(/^No project was chosen/)).toBeNull()
  fireEvent.click(button)
  // getByText throws when nothing matches, so this line is itself a check: the warning left out on
  // the card stands in the form.
  screen.getByText(/^No project was chosen/)
  const form = screen.getByRole('group', { name: 'Review, sign and send on' })
  // Still three, and all inside: NextStep drops its own copies once the open form shows them.
  expect(findReasons().map((text) => form.contains(text))).toEqual([true, true, true])
})
