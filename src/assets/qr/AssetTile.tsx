/*
 * Draws an asset as a tile with a download button, its details and a hint on how far the download
 * is. It holds no state: the parent passes the progress in and starts the work in onDownload.
 */
import { QrCode } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { DotLine } from '@/ui/DotLine'
import { StatusBadge } from '@/ui/StatusBadge'
import type { AssetListItem } from '../assetRecords'
import styles from './AssetTile.module.css'

interface AssetTileProps {
  asset: AssetListItem
  isBusy: boolean
  /**
   * When false, data-done is given undefined and left out, as React would write the word false and
   * a selector on the bare attribute would still match.
   */
  isDownloaded: boolean
  onDownload: () => void
}

/** An asset whose QR card is saved when it is pressed. */
export function AssetTile({ asset, isBusy, isDownloaded, onDownload }: AssetTileProps) {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  const { name, assetCode, typeName, typeNameAr, status } = asset
  // Busy goes before downloaded, so a card being saved a second time reads as preparing.
  const hint = isBusy ? 'preparing' : isDownloaded ? 'downloaded' : 'clickToDownload'
  return (
    <div className={styles.tile}>
      <button
        type="button"
        className={styles.download}
        data-done={isDownloaded || undefined}
        aria-label={t('qrList.downloadFor', { name })}
        disabled={isBusy}
        onClick={onDownload}
      >
        <QrCode size={28} aria-hidden />
      </button>
      <strong>
        <bdi>{name}</bdi>
      </strong>
      <DotLine>
        {assetCode}
        {textIn(i18n.language, typeName, typeNameAr)}
      </DotLine>
      <span>
        <StatusBadge status={status}>{t(`assets:status.${status}`)}</StatusBadge>
      </span>
      <span className={styles.hint}>{t(`qrList.${hint}`)}</span>
    </div>
  )
}
