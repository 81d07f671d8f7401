import { assetService } from '@/assets/assetService'
import { codeText } from '@/core/codeText'
import { useLoaded } from '@/core/useLoaded'
import { useShownTexts } from '@/core/useShownTexts'

/** The machines that work can name. Whatever is wrong with one stands behind its name. */
export function useAssetChoices() {
  const assets = useLoaded(() => assetService.listAssets())
  const usable = (assets.value ?? []).filter(({ lifecycleStatus }) => lifecycleStatus !== 'RETIRED')
  const names = useShownTexts(usable.map(({ name }) => name))
  return usable.map(({ id, assetCode, status }, place) => ({
    id,
    name: [names[place], assetCode, status !== 'AVAILABLE' && `(${codeText('assets', 'status', status)})`]
      .filter(Boolean)
      .join(' '),
  }))
}
