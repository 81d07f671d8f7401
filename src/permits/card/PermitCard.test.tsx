/*
 * Draws the permit card, and some components that stand beside it, with stubbed answers and checks
 * what a reader finds there. The cases cover private plans, chemicals that fail to load at first,
 * reasons for a stop, marked translations and the conditions that a worker reads before signing.
 * Most of them start from one shared permit and override just the fields they are about. The card
 * stands inside a MemoryRouter because it navigates and draws links.
 */
import { fireEvent, screen, within } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { IsolationPlans } from '../isolation/IsolationPlans'
import { Acknowledgements } from './Acknowledgements'
import { PermitCard, type PermitPart } from './PermitCard'
import { PermitHistory } from './PermitHistory'

afterEach(() => vi.unstubAllGlobals())

/**
 * Each name becomes a field that holds an empty list, so that the components can map, filter and
 * count without a guard. A list that they start to read has to be named here as well.
 */
const LISTS =
  'blockers plans assets workers criticalControls riskAcceptances isolations checks overlaps responsibilities signoffs handovers transitions route gasTests steps warnings conditions'

/**
 * The status is HANDED_BACK while a reason for suspension is set, which is the case where the card
 * tells the reason among its facts and not at its top.
 */
const PART = {
  permit: {
    ...Object.fromEntries(LISTS.split(' ').map((name) => [name, []])),
    permitType: 'GENERAL',
    status: 'HANDED_BACK',
    description: 'Paint',
    suspendedReason: 'CHANGED_CONDITIONS · Sandstorm',
    details: {},
    links: { parent: null, children: [] },
    policy: {},
  },
  page: { nameOf: () => '—', when: () => '', site: { zones: [], chemicals: [] } },
} as unknown as PermitPart

test('a plan that is not shared with its reader is named without a link', async () => {
  // The plans differ in isPrivate: Trench is private and must be found as text, Scaffold must be a
  // link.
  const plans = [true, false].map((isPrivate) => ({
    kind: 'METHOD_STATEMENT',
    id: String(isPrivate),
    title: isPrivate ? 'Trench' : 'Scaffold',
    version: 'v2',
    isPrivate,
  }))
  await showTo(
    {},
    <MemoryRouter>
      <PermitCard page={PART.page} permit={{ ...PART.permit, plans } as never} onFillIn={() => {}} />
    </MemoryRouter>,
    {},
  )
  expect(screen.getByText(/Trench/)).toBeTruthy()
  // All links of the card are compared, so one that the shared permit newly brings along would
  // fail this case too.
  expect(screen.getAllByRole('link').map(({ textContent }) => textContent)).toEqual(['Scaffold (v2)'])
})

test('chemicals that could not be read have their place, and stand there once they are', async () => {
  // The stub is a function that reads this variable at each request. Assigning it later therefore
  // changes what the second try gets, without drawing the card again.
  let answer: unknown = Response.json({ message: 'BUSY' }, { status: 400 })
  await showTo(
    {},
    <MemoryRouter>
      <PermitCard {...PART} onFillIn={() => {}} />
    </MemoryRouter>,
    { get_norva_site_safety_permit_extras: () => answer },
  )
  // The failure, the button and the result are all tied to this one fold, so a failure shown
  // elsewhere on the card could not pass for it.
  const fold = (await screen.findByText('could not be read')).closest('details')!
  expect(fold.textContent).toContain('Chemicals used')
  answer = { zoneId: null, chemicals: [{ id: 'c', name: 'Toluene', pictograms: [] }] }
  fireEvent.click(within(fold).getByText('Try again'))
  await within(fold).findByText('Toluene')
})

test('whoever closes a permit reads why its work was stopped', async () => {
  await showTo(
    {},
    <MemoryRouter>
      <PermitCard {...PART} onFillIn={() => {}} />
    </MemoryRouter>,
    {},
  )
  // Label and value run together here because textContent puts no space between neighbouring
  // elements.
  expect((await screen.findByText('Suspension reason')).parentElement?.textContent).toBe(
    'Suspension reasonChanged conditions · Sandstorm',
  )
})

// A known code within the reason is replaced by its text, and the permit number and name around it
// stay. Words without a code, such as Sandstorm, get the text of suspendedTrigger in front of
// them.
test.each([
  ['PTW-1 · WORKER_NOT_COMPETENT · Ahmed Ali', 'PTW-1 · Not allowed to do this work · Ahmed Ali'],
  ['Sandstorm', 'Changed conditions · Sandstorm'],
  ['CHANGED_CONDITIONS', 'Changed conditions'],
])('work that stands still for "%s" is stopped for "%s"', async (suspendedReason, told) => {
  const stopped = {
    status: 'SUSPENDED',
    suspendedTrigger: 'CHANGED_CONDITIONS',
    suspendedReason,
    links: { parent: { id: 'p', permitNumber: 'PTW-1', status: 'SUSPENDED' }, children: [] },
  }
  await showTo(
    {},
    <MemoryRouter>
      <PermitCard page={PART.page} permit={{ ...PART.permit, ...stopped } as never} onFillIn={() => {}} />
    </MemoryRouter>,
    {},
  )
  const stands = await screen.findByText(/^This work must stand still\./)
  expect(stands.parentElement?.textContent).toBe(`${stands.textContent}${told}`)
})

test('a translation is marked as one within a sentence, too', async () => {
  const written = {
    'تم القفل': 'Locked out',
    'القفل مفتوح': 'Lock found open',
    'المضخة متوقفة': 'Pump off',
    'لا يوجد اختبار': 'No gas test',
  }
  // Object.keys gives these keys in the order they were written, so each name takes its text by
  // position; moving an entry above would swap the fields.
  const [verificationNote, lostReason, equipmentState, rejectedReason] = Object.keys(written)
  const lost = {
    id: 'i',
    status: 'LOST',
    verifiedAt: '2030-01-01',
    verificationNote,
    lostReason,
    points: [],
    permits: [],
  }
  const permit = { ...PART.permit, handback: { equipmentState }, rejectedReason } as never
  await showTo(
    {},
    <MemoryRouter>
      <IsolationPlans page={{ ...PART.page, plans: [lost], arePlansRead: true } as never} />
      <PermitCard page={PART.page} permit={permit} onFillIn={() => {}} />
      <PermitHistory page={PART.page} permit={permit} />
    </MemoryRouter>,
    { '/functions/v1/translate-texts': { data: { translations: written } } },
  )
  for (const translation of Object.values(written)) {
    // More than one of the components may draw the same text, so the first match is taken. Finding
    // the translation is not enough: the element around it that has data-translated must also hold
    // an icon.
    const shown = (await screen.findAllByText(translation))[0]!.closest('[data-translated]')
    expect(shown?.querySelector('svg')).toBeTruthy()
  }
})

test('a worker reads on which condition the work goes on before they sign', async () => {
  const permit = {
    ...PART.permit,
    status: 'READY',
    ackRequired: true,
    workers: [{ id: 'w', fullName: 'Said' }],
    conditions: [{ typed: 'Line 3 is live', saidAt: '2031-03-04T13:20:00Z' }],
  }
  await showTo({}, <Acknowledgements permit={permit as never} page={{ canWrite: true } as never} />, {})
  // The condition is looked for after this press. getByText throws where nothing matches, so it
  // needs no expect around it.
  fireEvent.click(screen.getByRole('button', { name: 'Record acknowledgement' }))
  screen.getByText('Line 3 is live')
})
