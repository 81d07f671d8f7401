import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { LoadingState } from '@/ui/LoadingState'
import { PageLayout } from '@/ui/PageLayout'
import { readAssetFile } from './detail/assetFile'
import { LoadedAsset } from './detail/LoadedAsset'

/** One asset, with everything that is known of it. */
export function AssetDetailPage() {
  const { assetId = '' } = useParams()
  // Whatever was begun for one asset ends with it.
  return <Asset key={assetId} id={assetId} />
}

function Asset({ id }: { id: string }) {
  const { t } = useTranslation(['assetPages', 'assets'])
  const { value: file, failure, hasAnswered, reload } = useLoaded(() => readAssetFile(id))
  if (!hasAnswered) return <LoadingState fullHeight />
  if (file) return <LoadedAsset file={file} failure={failure} reload={reload} />
  return (
    <PageLayout>
      <ErrorMessage>{failure || t('loadError')}</ErrorMessage>
    </PageLayout>
  )
}
