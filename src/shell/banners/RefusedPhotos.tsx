import { ImageOff } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { FailureText } from '@/core/FailureText'
import { forgetFile, leavePhotoOut } from '@/offline/offlineQueue'
import { useWaitingFiles, useWaitingInspections } from '@/offline/useWaiting'
import { Button } from '@/ui/Button'
import { Banner } from './Banner'

/** Photos that the backend does not take: they stay on this device until somebody decides, and so do their inspections. */
export function RefusedPhotos({ isSyncing, sync }: { isSyncing: boolean; sync: () => Promise<void> }) {
  const { t } = useTranslation(['shell', 'common'])
  const ofInspections = useWaitingInspections().flatMap(({ id: inspection, assetName: asset, photos }) =>
    photos.map(({ id, fileName: name, refusal }) => ({
      id,
      asset,
      name,
      refusal,
      leaveOut: () => leavePhotoOut(inspection, id),
    })),
  )
  const ofRecords = useWaitingFiles().map(({ id, fileName: name, error: refusal }) => ({
    id,
    asset: t('common:attachments.title'),
    name,
    refusal,
    leaveOut: () => forgetFile(id),
  }))
  return [...ofInspections, ...ofRecords].map(
    ({ id, asset, name, refusal, leaveOut }) =>
      refusal && (
        <Banner
          key={id}
          tone="danger"
          icon={ImageOff}
          actions={
            <Button disabled={isSyncing} onClick={() => void leaveOut().then(sync)}>
              {t('offline.leavePhotoOut')}
            </Button>
          }
        >
          <p>{t('offline.photoRefused', { asset, name })}</p>
          <FailureText>{refusal}</FailureText>
        </Banner>
      ),
  )
}
