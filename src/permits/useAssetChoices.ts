import { assetService } from '@/assets/assetService'
import { codeText } from '@/core/codeText'
import { useLoaded } from '@/core/useLoaded'
import { useShownTexts } from '@/core/useShownTexts'
import type { Permit } from './permitRecords'

/**
 * The machines that work can name, and those that it names already, so that they can be taken off it. Whatever is wrong with
 * one stands behind its name.
 */
export function useAssetChoices(named: Permit['assets'] = []) {
  const assets = useLoaded(() => assetService.listAssets())
  const usable = (assets.value ?? []).filter(
    ({ id, lifecycleStatus }) => lifecycleStatus !== 'RETIRED' || named.some((asset) => asset.id === id),
  )
  const names = useShownTexts(usable.map(({ name }) => name))
  return usable.map(({ id, assetCode, status }, place) => ({
    id,
    name: [names[place], assetCode, status !== 'AVAILABLE' && `(${codeText('assets', 'status', status)})`]
      .filter(Boolean)
      .join(' '),
  }))
}
