import { fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import type { AssetFile } from './assetFile'
import { LoadedAsset } from './LoadedAsset'

afterEach(() => vi.unstubAllGlobals())

test('an asset is taken out of service also while its passport is made', async () => {
  const asset = { id: 'a1', name: 'Crane', lifecycleStatus: 'IN_SERVICE' }
  const asked = await showTo(
    { isOwner: true },
    <MemoryRouter>
      <LoadedAsset file={{ asset } as unknown as AssetFile} failure="" reload={async () => {}} />
    </MemoryRouter>,
    { '/rest/v1/safety_equipment': () => new Promise(() => {}) },
  )
  fireEvent.click(screen.getByRole('button', { name: /^Export Safety Asset Passport/, hidden: true }))
  await waitFor(() => expect(asked).toContain('/rest/v1/safety_equipment'))
  fireEvent.change(screen.getByLabelText('Lifecycle status', { selector: 'select' }), {
    target: { value: 'OUT_OF_SERVICE' },
  })
  fireEvent.click(screen.getByRole('button', { name: 'Update', hidden: true }))
  await waitFor(() => expect(asked).toContain('/rest/v1/rpc/set_norva_site_safety_asset_lifecycle_status'))
})
