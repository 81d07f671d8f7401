import { assetService } from '@/assets/assetService'
import { codeText } from '@/core/codeText'
import { shownText } from '@/core/shownText'
import { useLoaded } from '@/core/useLoaded'

/** The machines that work can name. Whatever is wrong with one stands behind its name. */
export function useAssetChoices() {
  const assets = useLoaded(() => assetService.listAssets())
  return (assets.value ?? [])
    .filter(({ lifecycleStatus }) => lifecycleStatus !== 'RETIRED')
    .map(({ id, name, assetCode, status }) => ({
      id,
      name: [
        shownText(name),
        assetCode,
        status !== 'AVAILABLE' && `(${codeText('assets', 'status', status)})`,
      ]
        .filter(Boolean)
        .join(' '),
    }))
}
