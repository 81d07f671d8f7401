/*
 * Renders the passport for various statuses and reads the first tone on the page, to hold the
 * colours to what they promise about use. A second check compares the badge colours with the
 * printed label's, so that screen and paper cannot drift apart unnoticed.
 */
import { render } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { toneOf } from '@/ui/statusTones'
import { ASSET_STATUSES, type AssetDocumentPackage } from '../assetRecords'
import { labelToneForStatus } from '../labelTone'
import { AssetPassport } from './AssetPassport'

/** The colour of the first thing that somebody reads who scans the label of a machine. */
function toneOfPassport(status: string, reasonsAgainstUse: object[] = [], defects: object[] = []) {
  const nothing = { certificates: [], documents: [], inspections: [], calibrations: [] }
  const passport = {
    ...nothing,
    asset: { id: 'a', name: 'Crane', status, reasonsAgainstUse },
    defects,
    inspection: { status: 'OK' },
    calibration: { status: 'NOT_REQUIRED' },
  } as unknown as AssetDocumentPackage
  const { container } = render(<AssetPassport passport={passport} />, { wrapper: MemoryRouter })
  return container.querySelector<HTMLElement>('[data-tone]')!.dataset.tone
}

test('a machine is green to whoever scans it only when it may be used, and red when it must not', () => {
  // Runs through every status, so one that is added later and turns out green fails here until
  // somebody decides on it.
  const green = ASSET_STATUSES.filter((status) => toneOfPassport(status) === 'success')
  expect(green).toEqual(['AVAILABLE'])
  for (const status of ['BLOCKED', 'FAILED', 'OUT_OF_SERVICE', 'RETIRED']) {
    // The status stands on both sides only so that a failure names it.
    expect([status, toneOfPassport(status)]).toEqual([status, 'danger'])
  }
  const defect = { kind: 'FINDING', name: 'Hook cracked' }
  expect(toneOfPassport('UNDER_MAINTENANCE', [defect])).toBe('danger')
  // A defect without a reason against use takes the green away but does not turn the page red.
  expect(toneOfPassport('AVAILABLE', [], [{ id: 'd', name: 'Load indicator' }])).toBe('warning')
})

test('a badge has the colour of the printed label', () => {
  // Translates the tones of paper into those of the screen. The filter keeps the statuses that
  // disagree, so a failure lists them by name.
  const COLOURS = { ok: 'success', attention: 'warning', stop: 'danger', neutral: 'neutral' }
  expect(ASSET_STATUSES.filter((status) => toneOf(status) !== COLOURS[labelToneForStatus(status)])).toEqual(
    [],
  )
})
