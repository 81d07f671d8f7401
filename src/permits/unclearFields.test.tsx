/*
 * Checks that forms hold back an entry they cannot read, move the focus to it, and go through once
 * it is corrected. Each row of `FORMS` names a page, the field, an unclear and a clear text, and
 * how to tell that the form went through; one test body runs them all. A last test covers how the
 * unit of a wind limit follows that of the measured wind.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { IncidentsPage } from '@/hse/IncidentsPage'
import { showTo } from '@/testing/showTo'
import { GasTests } from './card/GasTests'
import type { PermitPart } from './card/PermitCard'
import { EngineeringCalculatorsPage } from './EngineeringCalculatorsPage'

// Keeps what one form may have left in the session from turning up in the next.
beforeEach(() => sessionStorage.clear())
afterEach(() => vi.unstubAllGlobals())

/**
 * Serves both as the `act` of the gas test's page and as the backend's answer for incidents, so
 * one check covers both.
 */
const send = vi.fn(async () => true)
/**
 * Holds just a few properties of a permit and its page, hence the cast.
 */
const GAS_TEST = {
  permit: {
    id: 'p1',
    status: 'ACTIVE',
    permitType: 'CONFINED_SPACE',
    gasTests: [],
    warnings: [],
    blockers: [],
  },
  page: { canWrite: true, busy: null, act: send },
} as unknown as PermitPart

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }))
const fill = (label: string | RegExp, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } })

function reportFall() {
  press('Report an incident')
  fill(/What happened/, 'He fell')
}

/**
 * Counts calls since the last `mockClear`, whatever they carried.
 */
const isReceived = () => send.mock.calls.length > 0
/**
 * The calculators send nothing, so a result on the screen takes the place of a call.
 */
const hasResult = () => screen.queryByText(/^Valid|^Incomplete/) !== null

interface Form {
  part: ReactNode
  /** What has to be entered besides. */
  prepare?: () => void
  /**
   * Has to match exactly one field, as `getByLabelText` throws otherwise.
   */
  label: string | RegExp
  unclear: string
  clear: string
  button: string
  isSent: () => boolean
}

const FORMS: Record<string, Form> = {
  'a gas test': {
    part: <GasTests {...GAS_TEST} />,
    prepare: () => fill(/Tested by/, 'Amr'),
    label: 'O₂ %',
    unclear: '18..2',
    clear: '18.2',
    button: 'Record reading',
    isSent: isReceived,
  },
  'an incident': {
    part: <IncidentsPage />,
    prepare: reportFall,
    label: 'Lost work days',
    unclear: '3 days',
    clear: '3',
    button: 'Submit report',
    isSent: isReceived,
  },
  'an incident in the next century': {
    part: <IncidentsPage />,
    prepare: reportFall,
    label: /Time of the incident/,
    unclear: '2126-12-24T10:00',
    clear: '2026-12-24T10:00',
    button: 'Submit report',
    isSent: isReceived,
  },
  'a conversion': {
    part: <EngineeringCalculatorsPage />,
    label: 'Value',
    unclear: '1,500',
    clear: '1500',
    button: 'Calculate',
    isSent: hasResult,
  },
  'a calculation with an optional limit': {
    part: <EngineeringCalculatorsPage />,
    prepare: () => press('Rigging'),
    label: 'Minimum angle from horizontal (°) (optional)',
    unclear: '30°',
    clear: '30',
    button: 'Calculate',
    isSent: hasResult,
  },
}

test.each(Object.entries(FORMS))(
  '%s waits until its numbers and dates can be read',
  async (_, { part, prepare, label, unclear, clear, button, isSent }) => {
    // `send` is shared by the rows: a call left over from the row before would make the first
    // check of `isSent` fail.
    send.mockClear()
    await showTo({}, <MemoryRouter>{part}</MemoryRouter>, {
      '/rest/v1/safety_incidents': [],
      report_norva_site_safety_incident_details: send,
    })
    prepare?.()
    fill(label, unclear)
    press(button)
    expect(isSent()).toBe(false)
    // The focus shows the reader which entry holds the form back.
    expect(document.activeElement).toBe(screen.getByLabelText(label))
    fill(label, clear)
    press(button)
    // Sending may finish later than the click, so this waits, whereas the check after the unclear
    // entry looks at once.
    await waitFor(() => expect(isSent()).toBe(true))
  },
)

test('a wind limit is in the unit of the measured wind, until a number stands there', async () => {
  await showTo({}, <EngineeringCalculatorsPage />, {})
  press('Crane')
  press('Wind')
  const limitUnit = screen.getByLabelText('Limit unit')
  fill('Unit', 'km/h')
  expect(limitUnit).toHaveProperty('value', 'km/h')
  // From here on the limit means 36 km/h. If its unit still followed the other one to knots, the
  // same 36 would stand for about 66.7 km/h.
  fill(/^Wind limit[^:]*$/, '36')
  fill('Unit', 'knot')
  expect(limitUnit).toHaveProperty('value', 'km/h')
})
