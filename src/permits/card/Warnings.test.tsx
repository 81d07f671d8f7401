/*
 * Checks which warnings a permit card shows, in which order and in which colour, and how that
 * changes above a signature. Most tests go through one helper, which renders the warnings with an
 * empty list of company rules and returns the texts found; the test about limits that cannot be
 * loaded renders two copies itself.
 */
import { screen, within } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { formatMoment } from '@/core/formatMoment'
import { unreached } from '@/testing/answering'
import { showTo } from '@/testing/showTo'
import { Warnings } from './Warnings'

afterEach(() => vi.unstubAllGlobals())

/** What a card warns of. */
async function warningsOf(permit: object, isSigned = false) {
  await showTo(
    {},
    <MemoryRouter>
      <Warnings
        permit={{ status: 'ACTIVE', details: {}, warnings: [], ...permit } as never}
        page={{} as never}
        isSigned={isSigned}
      />
    </MemoryRouter>,
    { list_norva_site_safety_policy_rules: [] },
  )
  // The texts are grouped by role, list items first, then statuses, then alerts, so their order is
  // not that of the page. The characters removed are the invisible Unicode marks that isolate text
  // direction, which would make equal-looking strings differ.
  return [
    ...screen.queryAllByRole('listitem'),
    ...screen.queryAllByRole('status'),
    ...screen.queryAllByRole('alert'),
  ].map(({ textContent }) => textContent?.replaceAll(/[\u2068\u2069]/g, '').trim())
}

test('what is known of a place, and a newer statement, are read where the work goes on', async () => {
  const since = '2031-03-10T09:00:00Z'
  const places = [
    { area: 'Tank 3', since, typed: 'NEW_HAZARD', recordType: 'PERMIT', id: 'p1' },
    { area: 'tank no. 3', since, kind: 'GAS_TEST_FAILED', typed: 'O₂ 1 %', recordType: 'PERMIT' },
    { area: 'Tank 3', since, kind: 'FIRST_AID', recordType: 'INCIDENT' },
  ]
  const warnings = [
    { code: 'EMERGENCY', typed: 'Fire' },
    { code: 'KNOWN_PLACES', places, count: 227 },
    { code: 'STATEMENT_REPLACED', id: 's1' },
  ]
  // Made with the formatter itself, so that the expected text does not hang on the time zone of
  // the machine.
  const at = formatMoment(since, 'en', 'short')
  // The count is 227 and three places are listed, which leaves 224 more. The emergency is absent
  // because this is the card and not a signature.
  expect(await warningsOf({ warnings })).toEqual([
    `New hazard · Tank 3 · ${at}`,
    `Bad air · O₂ 1 % · tank no. 3 · ${at}`,
    `First aid · Tank 3 · ${at}`,
    'and 224 more',
    'A newer version is approved. Do not work by this one. View newer version',
  ])
  // Of the three places just the first has an id, so it alone becomes a link; the other link leads
  // to the newer statement.
  expect(screen.getAllByRole('link').map((link) => link.getAttribute('href'))).toEqual([
    '/permits?focus=p1',
    '/method-statements/s1',
  ])
})

// A single warning that is not minor turns the whole box red, even beside a minor one.
test.each([
  [[{ code: 'CERTIFICATE_ENDS', isMinor: true }], 'warning'],
  [[{ code: 'OWN_FIRE_WATCH' }, { code: 'CERTIFICATE_ENDS', isMinor: true }], 'danger'],
])('%o stand in a box that is red where somebody may be hurt: %s', async (warnings, tone) => {
  await warningsOf({ warnings })
  expect(screen.getByRole('list').parentElement?.dataset.tone).toBe(tone)
})

test('wrong numbers stand above what is known to be harmless', async () => {
  const permit = { permitType: 'WORK_AT_HEIGHT', details: { anchorPoint: 'NOT_APPROVED' } }
  // Rendered as for a signature, because NO_WORKER_CHOSEN is filtered out on the card and there
  // would be no second box to compare.
  await warningsOf({ ...permit, warnings: [{ code: 'NO_WORKER_CHOSEN', isMinor: true }] }, true)
  const boxes = [...document.querySelectorAll('[data-tone]')]
  expect(boxes.map((box) => (box as HTMLElement).dataset.tone)).toEqual(['danger', 'warning'])
})

test('whoever signs also reads of an emergency that lasts', async () => {
  const warnings = [{ code: 'EMERGENCY', typed: 'Fire' }]
  expect(await warningsOf({ warnings }, true)).toEqual(['An emergency has not ended yet · Fire'])
})

test('that a stricter limit of the company may be missing stands above a signature, and moves no button of the card', async () => {
  const permit = { status: 'ACTIVE', permitType: 'HOT_WORK', details: {}, warnings: [] } as never
  const page = {} as never
  // The aside gives the signing copy a role to search within, which tells it apart from the card's
  // copy.
  await showTo(
    {},
    <MemoryRouter>
      <Warnings permit={permit} page={page} />
      <aside>
        <Warnings permit={permit} page={page} isSigned />
      </aside>
    </MemoryRouter>,
    { list_norva_site_safety_policy_rules: unreached },
  )
  const sentence = /^Your organization's own limits .* could not be loaded/
  // Both have been answered by then.
  await within(screen.getByRole('complementary')).findByText(sentence)
  // One match on the whole page, already found in the aside, proves that the card's own copy stays
  // silent.
  expect(screen.getAllByText(sentence)).toHaveLength(1)
})

// Pairs of cases sit on both sides of a limit: 0.5 hours is 30 minutes and falls short of 60,
// while 1 hour meets it; a depth of 1.5 brings the sentence about sand, 1.49 does not.
test.each([
  ['HOT_WORK', { fireWatchHoursAfter: '0.5' }, 'The fire watch stays 60 minutes after the work'],
  ['HOT_WORK', { fireWatchHoursAfter: '1' }, null],
  ['WORK_AT_HEIGHT', { freeFallM: '2' }, 'A free fall of more than 1.82 m is not allowed'],
  ['WORK_AT_HEIGHT', { anchorPoint: 'NOT_APPROVED' }, 'Anchor point: Not approved'],
  ['WORK_AT_HEIGHT', { anchorPoint: 'APPROVED', freeFallM: '1.5' }, null],
  // From the same depth on as tasks ask for protection.
  ['EXCAVATION', { soilType: 'SAND', sidesProfile: 'SLOPE_45', depthM: '1.5' }, 'Sand slides'],
  ['EXCAVATION', { soilType: 'SAND', sidesProfile: 'SLOPE_45', depthM: '1.49' }, null],
])(
  'the card of a permit for %s with %o tells what is wrong with its numbers: %s',
  async (permitType, details, text) => {
    await warningsOf({ permitType, details })
    // Where no text is expected, the search is for the letter a, which must then be missing from
    // the page: a short way to say that no sentence was written.
    expect(document.body.textContent?.includes(text ?? 'a')).toBe(text !== null)
  },
)
