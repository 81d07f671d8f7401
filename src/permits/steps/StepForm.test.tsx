/*
 * Opens StepForm for one step at a time and checks what its reader is told before signing, and
 * what the form fills in by itself. The helper open builds a permit with empty lists, lays the
 * fields of the test over it and answers the call for candidates with the given people. Most
 * checks read the rendered text, since the order and number of lines matter as much as the words.
 * Entries outlive a closed form under its form and permit id, which one test relies on and keeps
 * to a permit of its own.
 */
import { cleanup, fireEvent, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import type { PermitPart } from '../card/PermitCard'
import { StepForm } from './StepForm'

afterEach(() => vi.unstubAllGlobals())

const choose = (label: RegExp, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } })
/**
 * Reads the select anew on each call, so it has to be called after the change it is to show.
 */
const reason = () => screen.getByLabelText<HTMLSelectElement>(/Closure reason/).value

/**
 * The page holds this plan in every test here. Its second point has no location, to show that an
 * empty one leaves no trailing separator.
 */
const PUMP_7 = {
  id: 'i7',
  title: 'Pump P-7',
  area: 'Berth 4',
  points: [
    { tag: 'V-17', location: 'Under the stairs' },
    { tag: 'MCC-7', location: '' },
  ],
}

const open = (
  form: 'submit' | 'reassign' | 'handback' | 'close' | 'resume',
  permit: object,
  candidates: object[] = [],
) => {
  // The fields of a test come last and replace the empty defaults. The page has no act, so a form
  // can be opened and filled in here, but not sent.
  const part = {
    permit: {
      id: 'p1',
      gasTests: [],
      blockers: [],
      responsibilities: [],
      isolations: [],
      overlaps: [],
      criticalControls: [],
      handovers: [],
      route: [],
      seen: {},
      warnings: [],
      conditions: [],
      ...permit,
    },
    page: { period: () => ({}), when: () => '', plans: [PUMP_7] },
  } as unknown as PermitPart
  const step = (
    <MemoryRouter>
      <StepForm form={form} {...part} onClose={vi.fn()} />
    </MemoryRouter>
  )
  return showTo({ isOwner: true }, step, { list_norva_site_safety_permit_candidates: candidates })
}

test('work that was stopped is not handed back as completed', async () => {
  await open('handback', { status: 'ACTIVE' })

  // Choosing "STOPPED" has to set the closure reason along with it.
  choose(/Work status/, 'STOPPED')
  expect(reason()).toBe('WORK_STOPPED')
  // This reason is picked by hand, so the change of work status that follows must leave it alone.
  choose(/Closure reason/, 'EMERGENCY')
  choose(/Work status/, 'COMPLETED')
  expect(reason()).toBe('EMERGENCY')
})

/** Opens the form once more, as somebody who comes back to the page. */
const asksWhetherItIsTrue = async () => {
  // Unmounts the form but not what was entered in it: that is kept under "handback p2", apart from
  // the entries the other tests make for "p1".
  cleanup()
  await open('handback', { id: 'p2', status: 'ACTIVE' }, [{ userId: 'sara', name: 'Sara' }])
  return screen.queryByText(/^What you had entered is still here/) !== null
}

test('whoever goes on with a hand-back is asked whether what they had entered is still true', async () => {
  // This first opening is there for its effect, not its answer: it lets the form enter Sara.
  await asksWhetherItIsTrue()
  // The form itself chooses the only one who can close it.
  await screen.findByDisplayValue(/Sara/)
  // The only entry kept is nextUserId, which the form made itself, so there is nothing to ask
  // about.
  expect(await asksWhetherItIsTrue()).toBe(false)
  fireEvent.click(screen.getByLabelText(/^I confirm I have inspected/))
  // The tick is an entry of the reader's own, and one such entry is enough for the question.
  expect(await asksWhetherItIsTrue()).toBe(true)
})

test('where no safety officer could close the permit, whoever hands back reads that the owner does, and chooses nobody', async () => {
  await open('handback', { status: 'ACTIVE', approvedBy: 'left' })
  expect(await screen.findByText(/the owner closes it/)).toBeTruthy()
  // Confirm is disabled where a next person is needed and none is entered; here it must be free
  // although nobody was chosen.
  expect(screen.getByRole('button', { name: 'Confirm' })).toHaveProperty('disabled', false)
})

test('an owner is led to where somebody can be invited who may take the next step', async () => {
  await open('submit', { status: 'DRAFT', type: 'GENERAL' })
  expect(await screen.findByRole('link', { name: 'Users and roles' })).toHaveProperty('pathname', '/people')
})

test('nobody looks for a colleague in an empty list, and hears why one with the right job may not be in it', async () => {
  const step = { status: 'UNDER_REVIEW', currentStage: 'SAFETY_APPROVAL', currentAssignee: 'ill' }
  // The only candidate already holds the step, so there is nobody left to hand it to.
  await open('reassign', step, [{ userId: 'ill', name: 'Sara' }])
  expect(await screen.findByText(/^Nobody can take this step/)).toBeTruthy()
  expect(screen.getByText('The same person cannot take two roles on one permit.')).toBeTruthy()
})

test('whoever closes hot work hears at its button that the fire watch is not over', async () => {
  await open('close', { status: 'HANDED_BACK', fireWatchUntil: '2031-03-04T13:20:00Z' })
  // The attribute names two elements, the dangers and the statement. Both are looked up, and an id
  // without an element counts as empty text.
  const heard = screen.getByRole('button', { name: 'Confirm' }).getAttribute('aria-describedby')!.split(' ')
  expect(heard.map((id) => document.getElementById(id)?.textContent ?? '').join()).toMatch(
    /fire watch is not over yet/,
  )
})

test.each([
  ['close', { handback: { outstandingActions: 'Tighten the flange' } }, 'Tighten the flange'],
  ['close', { handback: {}, handovers: [{ outstandingActions: 'Open the drain' }] }, 'Open the drain'],
  ['close', { handbackNote: 'Still under pressure' }, 'Still under pressure'],
  ['handback', { handovers: [{ hazards: 'H₂S at the drain' }, {}] }, 'H₂S at the drain'],
  [
    'handback',
    {
      handovers: ['Drain it', 'Pump it out', null].map((outstandingActions) => ({ outstandingActions })),
    },
    'Pump it out',
  ],
  [
    'submit',
    { status: 'DRAFT', route: [{ decision: 'REJECTED', assigneeName: 'Amr', note: 'No rescue team' }] },
    'No rescue team',
  ],
] as const)('whoever signs to %s reads what was written for them', async (form, left, says) => {
  // The row comes after the status and may replace it: "submit" is opened as a DRAFT, the other
  // rows stay ACTIVE.
  await open(form, { status: 'ACTIVE', ...left })
  expect(screen.getByText(says)).toBeTruthy()
  // Of the handovers "Drain it", "Pump it out" and null, the null ends nothing and the second
  // replaces the first.
  expect(screen.queryByText('Drain it')).toBeNull()
})

test('whoever signs for tomorrow reads until when the cold permit runs under which the work goes on', async () => {
  const warnings = [{ code: 'COLD_PERMIT_ENDS', name: 'PTW-3', at: '2031-03-04T03:22:00Z' }]
  const nothing = { assets: [], workers: [], checks: [], signoffs: [], plans: [], details: {} }
  await open('resume', { ...nothing, status: 'SUSPENDED', warnings })
  expect(screen.getByText(/until 4 Mar 2031/)).toBeTruthy()
})

test('whoever lets people into a tank reads once which pump is locked, and where', async () => {
  const linked = { requiresLink: 'ISOLATION_PLAN', linkedId: 'i7', linkedLabel: 'Pump P-7' }
  const checks = [{ id: 'c1', section: 'HAZARD', answer: 'YES', textEn: 'Something can flow in', ...linked }]
  const isolations = [{ id: 'i7', title: 'Pump P-7' }]
  await open('resume', { status: 'SUSPENDED', details: {}, checks, isolations })
  // The hazard is linked to the pump, yet its line leaves the pump's name out, as the isolation
  // above has already given it.
  expect(screen.getAllByRole('listitem').map(({ textContent }) => textContent)).toEqual([
    'Pump P-7 · Berth 4 · V-17 · Under the stairs · MCC-7',
    'Something can flow in · Yes',
  ])
})

// A pass of 09:00 counts after a stop at 08:00 but not after one at 10:00. A fail stays a fail
// even when it is older than the stop, and a blocker that demands a test outweighs a fresh pass.
test.each([
  ['PASS', '08:00', [], 'Pass'],
  ['PASS', '10:00', [], 'Test again'],
  ['FAIL', '10:00', [], 'Fail'],
  ['PASS', '08:00', [{ code: 'GAS_TEST_REQUIRED' }], 'Test again'],
])(
  'of a gas test of 09:00 with %s, whoever lets work go on that was stopped at %s, where %o stands, reads: %s',
  async (result, stopped, blockers, says) => {
    const nothing = { assets: [], workers: [], checks: [], signoffs: [], plans: [], details: {}, links: {} }
    const gasTests = [{ result, testedAt: '2031-03-04T09:00Z' }]
    const transitions = [{ to: 'SUSPENDED', at: `2031-03-04T${stopped}Z` }]
    await open('resume', { ...nothing, status: 'SUSPENDED', blockers, gasTests, transitions })
    // The pattern matches whole texts, and the list must hold exactly one: two verdicts side by
    // side would contradict each other.
    expect(screen.getAllByText(/^(Pass|Fail|Test again)$/).map(({ textContent }) => textContent)).toEqual([
      says,
    ])
  },
)

test('whoever lets work go on reads how deep it is, of other work there, its hazards, and whatever is not done', async () => {
  const nothing = { assets: [], workers: [], signoffs: [], plans: [], links: {} }
  const work = { permitType: 'EXCAVATION', details: { depthM: '4', method: 'MANUAL', slopeAngle: '' } }
  // One control for each case: verified and left out, verified before the stop and so open again,
  // and not applicable, which is still read.
  const criticalControls = [
    { id: 'c1', state: 'VERIFIED', titleEn: 'Guard' },
    { id: 'c2', state: 'VERIFIED', titleEn: 'Anchor', isFromBeforeStop: true },
    { id: 'c3', state: 'NOT_APPLICABLE', titleEn: 'Net' },
  ]
  // All four pairs of section and answer, of which two call for attention: a hazard that is there
  // and a precaution that is not taken.
  const checks = [
    ['HAZARD', 'YES'],
    ['HAZARD', 'NO'],
    ['PRECAUTION', 'YES'],
    ['PRECAUTION', 'NO'],
  ].map(([section, answer]) => ({
    id: `${section} ${answer}`,
    section,
    answer,
    textEn: `${section} ${answer}`,
  }))
  // Five permits overlap and only PTW-5 conflicts, so it alone may stand in the open.
  const overlaps = [2, 3, 4, 5, 6].map((number) => ({
    id: `p${number}`,
    permitNumber: `PTW-${number}`,
    permitType: 'HOT_WORK',
    status: 'SUBMITTED',
    conflicts: number === 5,
  }))
  await open('resume', { ...nothing, ...work, status: 'SUSPENDED', checks, overlaps, criticalControls })
  // Entries inside a closed details element are in the document but not in view, so they do not
  // count as read.
  const read = screen
    .getAllByRole('listitem')
    .filter((item) => !item.closest('details:not([open])'))
    .map(({ textContent }) => textContent)
  // Each text has to occur within its line, so more may follow it, but the number of lines and
  // their order are fixed.
  expect(read).toEqual(
    [
      'SIMOPS conflict · PTW-5',
      'HAZARD YES',
      'PRECAUTION NO',
      'Anchor · Not verified since the work was stopped',
      'Net · Not applicable',
    ].map((text) => expect.stringMatching(text)),
  )
  const facts = screen.getAllByRole('definition').map(({ textContent }) => textContent)
  // The empty slopeAngle leaves no fact, and the method comes first although the details name the
  // depth before it.
  expect(facts).toEqual(['Manual', '4'])
})
