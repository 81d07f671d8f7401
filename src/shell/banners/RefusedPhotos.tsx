import { ImageOff } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { FailureText } from '@/core/FailureText'
import { leavePhotoOut } from '@/offline/offlineQueue'
import { useWaitingInspections } from '@/offline/useWaitingInspections'
import { Button } from '@/ui/Button'
import { Banner } from './Banner'

/** Photos that the backend does not take: their inspections stay on this device until somebody decides. */
export function RefusedPhotos({ isSyncing, sync }: { isSyncing: boolean; sync: () => Promise<void> }) {
  const { t } = useTranslation('shell')
  const handleLeaveOut = async (inspection: string, photo: string) => {
    await leavePhotoOut(inspection, photo)
    await sync()
  }
  return useWaitingInspections().flatMap(({ id: inspection, assetName, photos }) =>
    photos.map(
      ({ id, fileName, refusal }) =>
        refusal && (
          <Banner
            key={id}
            tone="danger"
            icon={ImageOff}
            actions={
              <Button disabled={isSyncing} onClick={() => void handleLeaveOut(inspection, id)}>
                {t('offline.leavePhotoOut')}
              </Button>
            }
          >
            <p>{t('offline.photoRefused', { asset: assetName, name: fileName })}</p>
            <FailureText>{refusal}</FailureText>
          </Banner>
        ),
    ),
  )
}
