/*
 * Lists the assets that are not retired and turns their QR codes into files. One read supplies the
 * list, and the search narrows both the tiles and the sheet of labels. All saving goes through a
 * single useAction, whose busy key tells which button is at work: 'sheet' for the labels, or the
 * id of an asset for its card.
 */
import { ArrowLeft, Printer } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { fail } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import directions from '@/ui/directions.module.css'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/LoadingState'
import { PageLayout } from '@/ui/PageLayout'
import { SearchField } from '@/ui/SearchField'
import type { AssetListItem } from './assetRecords'
import { assetService } from './assetService'
import { AssetTile } from './qr/AssetTile'
import { AssetTiles } from './qr/AssetTiles'
import { saveLabels } from './qr/saveLabels'
import { qrCodeService, saveQrCard } from './qrCodes'
import { findAssets } from './register/findAssets'

/**
 * Each run of characters other than letters without accents, digits, underscore, dot and hyphen
 * becomes one underscore: the code "CR 12/A" gives "CR_12_A-qr.pdf". The code goes before the
 * name, and the first eight characters of the id stand in if the text is empty.
 */
const fileNameOf = ({ id, name, assetCode }: AssetListItem) =>
  `${(assetCode || name).replace(/[^\w.-]+/g, '_') || id.slice(0, 8)}-qr.pdf`

/** Saves the codes of assets, one by one as cards or all of them as labels. */
export function AssetQrListPage() {
  const { t } = useTranslation(['assetPages', 'assets'])
  const navigate = useNavigate()
  const { run, busy, error } = useAction()
  const { value, failure, hasAnswered } = useLoaded(() => assetService.listAssets())
  const [search, setSearch] = useState('')
  // Kept only in this component's state, so the marks are gone once the page is left.
  const [downloaded, setDownloaded] = useState<ReadonlySet<string>>(new Set())
  // Retired assets are dropped before the search, so they can reach neither a tile nor the sheet
  // of labels.
  const inUse = (value ?? []).filter(({ lifecycleStatus }) => lifecycleStatus !== 'RETIRED')
  // The button for labels counts and saves this list, not everything in use: a search that leaves
  // 3 of 40 prints 3.
  const listed = findAssets(inUse, search)

  // The asset's id is the busy key, which is how its own tile, and no other, shows that it is
  // being saved.
  const download = (asset: AssetListItem) =>
    run(
      asset.id,
      async () => {
        // The card needs the token that comes back from here, so the code has to be issued before
        // anything is saved.
        const code = await qrCodeService.issue('EQUIPMENT', asset.id)
        // Ends the action with this page's own message; no card is made without a token.
        if (!code.success) return fail(t('qrList.issueError'))
        const { name, assetCode } = asset
        return saveQrCard({ name, code: assetCode, token: code.data.token }, fileNameOf(asset))
      },
      {
        failed: t('qrList.issueError'),
        // Builds a new set from the latest one: React would not draw again for a set changed in
        // place, and a mark added meanwhile would be lost if an older set were copied.
        done: () => setDownloaded((before) => new Set([...before, asset.id])),
      },
    )

  return (
    <PageLayout
      wide
      title={t('qrList.title')}
      subtitle={t('qrList.subtitle')}
      actions={
        <>
          <Button
            disabled={!listed.length}
            loading={busy === 'sheet'}
            onClick={() => run('sheet', () => saveLabels(listed), { failed: t('actionError') })}
          >
            <Printer size={16} aria-hidden />
            {t('registry.printLabels', { count: listed.length })}
          </Button>
          <Button variant="ghost" onClick={() => navigate('/assets')}>
            <ArrowLeft size={16} aria-hidden className={directions.mirrored} />
            {t('qrList.back')}
          </Button>
        </>
      }
    >
      <ErrorMessage>{error || failure}</ErrorMessage>
      <SearchField label={t('qrList.search')} value={search} onChange={setSearch} />
      {!hasAnswered && <LoadingState />}
      {value && !listed.length && <EmptyState message={t('qrList.empty')} />}
      <AssetTiles
        assets={listed}
        renderTile={(asset) => (
          <AssetTile
            key={asset.id}
            asset={asset}
            isBusy={busy === asset.id}
            isDownloaded={downloaded.has(asset.id)}
            onDownload={() => download(asset)}
          />
        )}
      />
    </PageLayout>
  )
}
