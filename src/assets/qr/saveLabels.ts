import i18next from 'i18next'
import { now } from '@/core/clock'
import { formatShortDate } from '@/core/formatShortDate'
import { fail, type ServiceResult } from '@/core/serviceResult'
import { textIn } from '@/core/translations'
import type { Label } from '@/documents/LabelSheet'
import { downloadBlob } from '@/documents/downloadBlob'
import { whileMaking } from '@/documents/whileMaking'
import type { AssetListItem } from '../assetRecords'
import { labelToneForStatus } from '../labelTone'
import { buildQrUrl, qrCodeService } from '../qrCodes'

/** So many codes are asked for at once. */
const TOGETHER = 8

/** What a label says besides the asset's name: how it stood on the day, when it is due again, and what it is. */
function linesOf(asset: AssetListItem) {
  const { language } = i18next
  const due = (label: string, date: string | null) => `${label}: ${formatShortDate(date, language)}`
  return [
    // Behind the state, the day would read as that of its end.
    `${formatShortDate(new Date(now()), language)}: ${i18next.t(`assets:status.${asset.status}`)}`,
    asset.inspectionStatus !== 'NOT_REQUIRED' &&
      due(i18next.t('assetPages:maintenance.nextInspection'), asset.nextDueAt),
    asset.calibrationStatus !== 'NOT_REQUIRED' &&
      due(i18next.t('assetPages:maintenance.nextCalibration'), asset.nextCalibrationAt),
    textIn(language, asset.typeName, asset.typeNameAr),
  ].filter(Boolean)
}

async function labelOf(asset: AssetListItem): Promise<Label[]> {
  const code = await qrCodeService.issue('EQUIPMENT', asset.id)
  if (!code.success) return []
  const { id, name, assetCode, status } = asset
  return [
    {
      id,
      name,
      code: assetCode,
      tone: labelToneForStatus(status),
      state: i18next.t(`assets:status.${status}`),
      address: buildQrUrl(code.data.token),
      lines: linesOf(asset),
    },
  ]
}

/** Saves a sheet with a label for each asset, in their order, and says when it is not complete. */
export async function saveLabels(assets: AssetListItem[]): Promise<ServiceResult<unknown>> {
  const labels: Label[] = []
  const saved = await whileMaking(async () => {
    // Where no code can be printed, none is issued.
    buildQrUrl('')
    for (let from = 0; from < assets.length; from += TOGETHER) {
      const some = await Promise.all(assets.slice(from, from + TOGETHER).map(labelOf))
      labels.push(...some.flat())
    }
    if (!labels.length) return
    const { renderQrLabelSheetPdf } = await import('./renderQrCard')
    downloadBlob(await renderQrLabelSheetPdf(labels), 'norva-qr-labels.pdf')
  })
  if (!saved.success || labels.length === assets.length) return saved
  return fail(
    labels.length
      ? i18next.t('assetPages:registry.labelsMissing', { count: assets.length - labels.length })
      : i18next.t('assetPages:registry.noLabels'),
  )
}
