/*
 * Checks that the reports page states a row count only when its sources could be read, by
 * answering the request for certificates once with an empty list and once with an error.
 */
import { screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { AssetReportsPage } from './AssetReportsPage'

afterEach(() => vi.unstubAllGlobals())

// The last value is how often "Rows: 0" may stand in the card: once for a true zero, not at all
// for an unknown number.
test.each([
  ['were read', [], 1],
  ['could not be read', Response.json({ message: 'BUSY' }, { status: 400 }), 0],
])('expired certificates are counted only once all were read: they %s', async (_, certificates, counted) => {
  await showTo({}, <AssetReportsPage />, {
    list_norva_site_safety_assets: [],
    '/rest/v1/safety_findings': [],
    '/rest/v1/safety_equipment_certificates': certificates,
    '/rest/v1/safety_equipment_inspections': [],
    '/rest/v1/safety_projects': [],
    '/rest/v1/safety_sites': [],
  })
  const card = (await screen.findByText('Expired Certificates Report')).closest('section')!
  // Without a match the result is null, hence the empty list to count.
  expect(card.textContent!.match(/Rows: 0/g) ?? []).toHaveLength(counted)
})
