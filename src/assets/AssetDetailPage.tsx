/*
 * Shows one asset by the id in the address. The outer component only reads that id; the inner one
 * loads the file, has it read again through useInSight and, for somebody who may inspect, fetches
 * the checklist ahead. What is drawn follows from the load: the file if there is one, else a
 * loading state, else the ways on without it.
 */
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { fetchLater } from '@/core/fetching'
import { canWriteRecords } from '@/core/roles'
import { useLoaded } from '@/core/useLoaded'
import { useOnlineStatus } from '@/core/useOnlineStatus'
import { useInSight } from '@/core/useSeenAgain'
import { LoadingState } from '@/ui/LoadingState'
import { PageLayout } from '@/ui/PageLayout'
import { AssetsNotLoaded } from './AssetsNotLoaded'
import { ASSET_NOT_FOUND } from './assetService'
import { type AssetFile, isAsWhole, readAssetAgain, readAssetFile } from './detail/assetFile'
import { LoadedAsset } from './detail/LoadedAsset'
import { WaitingInspections } from './detail/WaitingInspections'

/** One asset, with everything that is known of it. */
export function AssetDetailPage() {
  const { assetId = '' } = useParams()
  // Whatever was begun for one asset ends with it.
  return <Asset key={assetId} id={assetId} />
}

/**
 * The import stands inside the callback, so the reader's code is fetched only when a checklist is
 * wanted.
 */
const keepChecklist = (id: string) =>
  fetchLater(async () => (await import('./inspection/readChecklist')).readChecklist(id))

function Asset({ id }: { id: string }) {
  const { t } = useTranslation(['assetPages', 'assets'])
  // The first read has only the id to go by; a later one is given the file on the screen.
  const {
    value: file,
    failure,
    hasAnswered,
    reload,
    refresh,
  } = useLoaded((shown?: AssetFile | null) => (shown ? readAssetAgain(shown) : readAssetFile(id)))
  useInSight(refresh, (answer) => (isAsWhole(answer, file) ? answer : null))
  const isOnline = useOnlineStatus()
  const isInspector = canWriteRecords(useAuth().profile?.roleKey)
  // False until the file is there, so the effect below waits for it.
  const mayBeInspected = isInspector && file !== null && file.asset.lifecycleStatus !== 'RETIRED'
  // Whoever stands before the asset begins where there may be no network.
  useEffect(() => {
    // Having the checklist ready is an extra: if it fails, the page goes on without a message.
    if (mayBeInspected) keepChecklist(id).catch(() => {})
  }, [mayBeInspected, id])
  // A file that was read once stays on the screen when a later read fails; the failure is handed
  // on with it.
  if (file) return <LoadedAsset file={file} failure={failure} reload={reload} />
  // Without a network nobody is kept waiting: the page goes straight to what is on the device.
  if (!hasAnswered && isOnline) return <LoadingState fullHeight />
  return (
    <PageLayout>
      {failure === ASSET_NOT_FOUND ? (
        <ErrorMessage>{failure}</ErrorMessage>
      ) : (
        <>
          <WaitingInspections id={id} reload={reload} />
          <AssetsNotLoaded failure={failure} onTryAgain={reload} only={({ asset }) => asset.id === id}>
            {t('loadError')}
          </AssetsNotLoaded>
        </>
      )}
    </PageLayout>
  )
}
