/*
 * Checks that Indicators tells actions that were not read from an empty list: only the empty list
 * may say "0 overdue".
 */
import { screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { Indicators } from './Indicators'

// Stubbed globals must not reach the next case.
afterEach(() => vi.unstubAllGlobals())

test.each([
  [[], '—Open actions on time0 overdue'],
  [null, '—Open actions on time'],
])('actions that were not read are not said to be on time: %j', async (actions, told) => {
  await showTo(
    {},
    <Indicators
      projectId={null}
      from="2030-01-01"
      to="2030-12-31"
      today="2030-12-31"
      actions={actions}
      assetKpis={null}
    />,
    { get_norva_site_safety_hse_kpis: { monthly: [], byClassification: {} } },
  )
  // The ring appears only after the figures have loaded, so its label is waited for.
  const label = await screen.findByText('Open actions on time')
  expect(label.closest('figure')!.textContent).toBe(told)
})
