/*
 * Shows the register of assets with its key figures, a search and a status filter, and leads on to
 * the pages for codes, reports, templates and new assets. The list and the figures are read
 * separately, so either can fail without the other. The filter lives in the address, where the
 * figures and the select field both change it through one handler, and the rows are worked out
 * anew from list, search and filter on each render.
 */
import { ChartColumn, ClipboardList, QrCode } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate, useSearchParams } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { useOnlineStatus } from '@/core/useOnlineStatus'
import { useSearch } from '@/core/useSearch'
import { useInSight } from '@/core/useSeenAgain'
import { Button } from '@/ui/Button'
import { PageLayout } from '@/ui/PageLayout'
import { SearchField } from '@/ui/SearchField'
import { SelectField } from '@/ui/SelectField'
import { Table } from '@/ui/Table'
import { Toolbar } from '@/ui/Toolbar'
import { AssetsNotLoaded } from './AssetsNotLoaded'
import { ASSET_STATUSES } from './assetRecords'
import { assetService } from './assetService'
import { findAssets } from './register/findAssets'
import { AssetFigures } from './register/AssetFigures'
import { isShown } from './register/figures'
import { useAssetColumns } from './register/useAssetColumns'

/** Every machine, tool and device, and whether it may be used. */
export function AssetRegistryPage() {
  const { t } = useTranslation(['assetPages', 'assets', 'common'])
  const navigate = useNavigate()
  // Because the status stands in the address, a link can open the register already filtered, and a
  // reload keeps the choice.
  const [address, setAddress] = useSearchParams()
  const [search, setSearch] = useSearch()
  const assets = useLoaded(() => assetService.listAssets())
  const kpis = useLoaded(() => assetService.getKpis())
  // Each read is registered by itself, so the list and the figures are renewed independently.
  useInSight(assets.refresh)
  useInSight(kpis.refresh)
  const isOnline = useOnlineStatus()
  const columns = useAssetColumns()

  // Null when the address has no status; the select field then shows its entry for all statuses.
  const filter = address.get('status')
  // An empty status takes the parameter out instead of leaving "?status=" behind. Replacing the
  // entry in the history means that Back leaves the register and does not step through earlier
  // filters.
  const handleFilter = (status: string) => setAddress(status ? { status } : {}, { replace: true })
  // Judged by the whole list, not by the rows shown: a filter that matches nothing must not take
  // away the toolbar with which it can be undone.
  const hasAssets = Boolean(assets.value?.length)
  // Both conditions must hold. The filter goes through isShown and not a plain comparison, since
  // it can also be CALIBRATION_DUE, which the select field adds to the asset statuses.
  const shown = findAssets(assets.value ?? [], search).filter((asset) => isShown(asset, filter))

  // A failure has two places. With a list in hand it stands above the table, which stays. Without
  // one, AssetsNotLoaded takes the place of the table as soon as the read has answered or the
  // device is offline; until then the table shows that it is loading.
  return (
    <PageLayout
      wide
      title={t('registry.title')}
      subtitle={t('registry.subtitle')}
      actions={
        <>
          <Button variant="ghost" onClick={() => navigate('/assets/qr')}>
            <QrCode size={16} aria-hidden />
            {t('qrList.open')}
          </Button>
          <Button variant="ghost" onClick={() => navigate('/assets/reports')}>
            <ChartColumn size={16} aria-hidden />
            {t('registry.reportsAction')}
          </Button>
          <Button variant="ghost" onClick={() => navigate('/assets/templates')}>
            <ClipboardList size={16} aria-hidden />
            {t('registry.templatesAction')}
          </Button>
          <Button onClick={() => navigate('/assets/new')}>{t('registry.addAction')}</Button>
        </>
      }
    >
      {assets.value && <ErrorMessage>{assets.failure}</ErrorMessage>}
      {hasAssets && !kpis.failure && (
        <AssetFigures kpis={kpis.value} filter={filter} onFilter={handleFilter} />
      )}
      {hasAssets && (
        <Toolbar lead={<SearchField label={t('qrList.search')} value={search} onChange={setSearch} />}>
          <SelectField
            name="status"
            label={t('registry.statusFilter')}
            value={filter ?? ''}
            options={[
              { value: '', label: t('registry.allStatuses') },
              ...ASSET_STATUSES.map((status) => ({ value: status, label: t(`assets:status.${status}`) })),
              { value: 'CALIBRATION_DUE', label: t('kpis.calibrationsDue') },
            ]}
            onChange={(event) => handleFilter(event.target.value)}
          />
        </Toolbar>
      )}
      {!assets.value && (assets.hasAnswered || !isOnline) ? (
        <AssetsNotLoaded failure={assets.failure} onTryAgain={assets.reload}>
          {t('loadError')}
        </AssetsNotLoaded>
      ) : (
        <Table
          columns={columns}
          data={shown}
          getRowId={({ id }) => id}
          loading={!assets.value}
          emptyMessage={
            search ? t('common:noResults') : t(filter ? 'registry.emptyFiltered' : 'registry.empty')
          }
          onRowClick={({ id }) => navigate(`/assets/${id}`)}
        />
      )}
    </PageLayout>
  )
}
