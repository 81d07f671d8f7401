/*
 * Describes the columns of the asset table: header, width, place on a phone and how a cell is made
 * from an asset. Most cells format fields directly, while the calibration cell is a component that
 * picks between a dash, a due date and a status badge. Texts and dates follow the current
 * language, since the columns are built anew on each call.
 */
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { textIn } from '@/core/translations'
import { DotLine } from '@/ui/DotLine'
import { DueIndicator } from '@/core/DueIndicator'
import { TranslatedText } from '@/core/TranslatedText'
import { StatusBadge } from '@/ui/StatusBadge'
import type { TableColumn } from '@/ui/Table'
import type { AssetListItem } from '../assetRecords'

function NextCalibration({ asset }: { asset: AssetListItem }) {
  const { t } = useTranslation('assetPages')
  const { calibrationStatus: status, lastCalibratedAt, nextCalibrationAt } = asset
  if (status === 'NOT_REQUIRED') return '—'
  // After a failed or out-of-tolerance calibration the next date is not shown even if there is
  // one: FAILED with a date still gives the badge CAL_FAILED.
  const isInForce = status !== 'FAILED' && status !== 'OUT_OF_TOLERANCE'
  if (nextCalibrationAt && isInForce) {
    return <DueIndicator compact last={lastCalibratedAt} due={nextCalibrationAt} />
  }
  return <StatusBadge status={`CAL_${status}`}>{t(`maintenance.calibrationStatus.${status}`)}</StatusBadge>
}

/**
 * Calls a hook itself, so it must be called at the top level of a component or another hook. The
 * widths add up to 100%, so widening one column means narrowing another.
 */
export function useAssetColumns(): TableColumn<AssetListItem>[] {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  return [
    {
      key: 'name',
      header: t('columns.name'),
      width: '15%',
      render: ({ name }) => <TranslatedText as="strong" text={name} />,
    },
    {
      key: 'code',
      header: t('columns.assetCode'),
      width: '10%',
      onPhone: 'line',
      render: ({ assetCode }) => assetCode ?? '—',
    },
    {
      key: 'type',
      header: t('columns.type'),
      width: '10.5%',
      onPhone: 'line',
      render: ({ typeName, typeNameAr }) => textIn(i18n.language, typeName, typeNameAr),
    },
    {
      key: 'status',
      header: t('columns.status'),
      width: '17%',
      onPhone: 'state',
      render: ({ status }) => <StatusBadge status={status}>{t(`assets:status.${status}`)}</StatusBadge>,
    },
    {
      key: 'last',
      header: t('columns.lastInspection'),
      width: '11%',
      render: ({ lastInspectedAt, lastResult }) =>
        lastInspectedAt ? (
          <DotLine>
            {formatShortDate(lastInspectedAt, i18n.language)}
            {lastResult && t(`assets:result.${lastResult}`)}
          </DotLine>
        ) : (
          '—'
        ),
    },
    {
      key: 'due',
      header: t('columns.nextDue'),
      width: '14%',
      // The status decides and not the date: an asset that needs inspection but has no due date
      // still goes to DueIndicator.
      render: ({ inspectionStatus, lastInspectedAt, nextDueAt }) =>
        inspectionStatus === 'NOT_REQUIRED' ? (
          '—'
        ) : (
          <DueIndicator compact last={lastInspectedAt} due={nextDueAt} />
        ),
    },
    {
      key: 'calibration',
      header: t('maintenance.nextCalibration'),
      width: '13%',
      // Rendered as an element because NextCalibration uses a hook, which must not run inside a
      // plain render callback.
      render: (asset) => <NextCalibration asset={asset} />,
    },
    {
      key: 'findings',
      header: t('columns.openFindings'),
      width: '9.5%',
      render: ({ openFindings }) => openFindings,
    },
  ]
}
