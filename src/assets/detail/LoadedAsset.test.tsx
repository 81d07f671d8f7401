/*
 * Tests the lifecycle form inside the whole page, with server answers given by path. One test
 * changes the status while a report is still being made, the other has the server refuse the
 * change.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import type { AssetFile } from './assetFile'
import { LoadedAsset } from './LoadedAsset'

afterEach(() => vi.unstubAllGlobals())

/** The page of an asset that has this status. */
async function open(lifecycleStatus: string, answers: Record<string, unknown>, reload = async () => {}) {
  // The file holds nothing but this asset, hence the cast below: cards must cope with missing
  // people, types, schedule and details.
  const asset = { id: 'a1', name: 'Crane', lifecycleStatus }
  return showTo(
    { isOwner: true },
    <MemoryRouter>
      <LoadedAsset file={{ asset } as unknown as AssetFile} failure="" reload={reload} />
    </MemoryRouter>,
    answers,
  )
}

function setStatus(value: string) {
  fireEvent.change(screen.getByLabelText('Lifecycle status', { selector: 'select' }), { target: { value } })
  // With hidden, the button is found even where the page does not expose it to assistive
  // technology.
  fireEvent.click(screen.getByRole('button', { name: 'Update', hidden: true }))
}

test('an asset is taken out of service also while its passport is made', async () => {
  // This promise never settles, so the export is still running when the status changes. Waiting
  // for its request first proves that it has begun.
  const asked = await open('IN_SERVICE', { '/rest/v1/safety_equipment': () => new Promise(() => {}) })
  fireEvent.click(screen.getByRole('button', { name: /^Export Safety Asset Passport/, hidden: true }))
  await waitFor(() => expect(asked).toContain('/rest/v1/safety_equipment'))
  setStatus('OUT_OF_SERVICE')
  await waitFor(() => expect(asked).toContain('/rest/v1/rpc/set_norva_site_safety_asset_lifecycle_status'))
})

test('whoever brings an asset back sends the status that they read, and reads it again when refused', async () => {
  const refuse = vi.fn(() =>
    Response.json({ message: 'SOMEONE ELSE HAS JUST CHANGED THIS' }, { status: 400 }),
  )
  const reload = vi.fn(async () => {})
  await open('UNDER_MAINTENANCE', { set_norva_site_safety_asset_lifecycle_status: refuse }, reload)
  setStatus('IN_SERVICE')
  await waitFor(() => expect(reload).toHaveBeenCalled())
  // p_status is the new status and p_seen the one that the page was opened with.
  expect(refuse).toHaveBeenCalledWith(
    expect.objectContaining({
      body: expect.objectContaining({ p_status: 'IN_SERVICE', p_seen: 'UNDER_MAINTENANCE' }),
    }),
  )
})
