/*
 * Shows the photographs of a defect as small buttons, each of which asks for a new address for its
 * file when clicked and opens that.
 */
import { useTranslation } from 'react-i18next'
import { openWhenReady } from '@/core/openWhenReady'
import type { useAction } from '@/core/useAction'
import { assetPapersService } from '../assetPapersService'
import type { AssetDocument } from '../assetRecords'
import styles from './DefectPhotos.module.css'

interface DefectPhotosProps {
  photos: AssetDocument[]
  /**
   * Addresses by file path. A path that has none, as while they are still loading, leaves its img
   * without a src.
   */
  pictures: Record<string, string>
  action: ReturnType<typeof useAction>
}

/** Small pictures; one opens whole, under an address of its own, because the first has ended by then. */
export function DefectPhotos({ photos, pictures, action }: DefectPhotosProps) {
  const { t } = useTranslation('assetPages')
  if (!photos.length) return null
  // The path serves as the action's key too, so two photographs are never run under the same one.
  const open = (path: string) =>
    action.run(path, () => openWhenReady(() => assetPapersService.openUrl(path)), {
      failed: t('actionError'),
    })
  return (
    <div className={styles.photos}>
      {photos.map(({ id, filePath }) => (
        <button key={id} type="button" className={styles.photo} onClick={() => open(filePath)}>
          <img src={pictures[filePath]} alt={t('detail.defectPhoto')} />
        </button>
      ))}
    </div>
  )
}
