/*
 * Turns loaded asset data into nine tables of text, one for each report key, with headings and
 * values already in the interface language. The lists are first indexed by id; small builders for
 * asset and certificate tables then share those indexes and one cache of written dates. Asset
 * tables leave out retired assets, while findings, certificates and inspections are matched
 * against all assets. Nothing is loaded here, so the inputs must be complete before the call.
 */
import i18next from 'i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { textIn } from '@/core/translations'
import type { AssetListItem } from '../assetRecords'
import { currentCertificates, inDays, isExpired } from '../certificates'
import type { ReportInputs } from './reportInputs'

/** In the order in which they are shown. */
export const ASSET_REPORT_KEYS = [
  'inspectionCompliance',
  'failedAssets',
  'overdueInspections',
  'expiredCertificates',
  'certificatesExpiring7Days',
  'openFindings',
  'assetsBySite',
  'assetsByContractor',
  'inspectionHistory',
] as const
/**
 * Follows the list above, so a key added there makes buildAssetReports fail to compile until it
 * returns a table for it.
 */
export type AssetReportKey = (typeof ASSET_REPORT_KEYS)[number]

export interface AssetReport {
  columns: string[]
  /**
   * Cells stand in the order of the columns; writers match them by index alone.
   */
  rows: string[][]
}

/**
 * Compares character codes, not by the rules of a language: 'Zeta' comes before 'alpha', and '—'
 * comes after Latin and Arabic letters, so assets without a group end up last. A tie gives 0, and
 * sorting is stable, so a group keeps the order of the input.
 */
const byFirstCell = ([one = '']: string[], [other = '']: string[]) => (one < other ? -1 : one > other ? 1 : 0)

/** Every report in the interface language. */
export function buildAssetReports(inputs: ReportInputs): Record<AssetReportKey, AssetReport> {
  const { language } = i18next
  const t = i18next.getFixedT(language, ['assetPages', 'assets'])
  // Browsers take long to write a date, and many assets are due on the same day.
  const written = new Map<string | null, string>()
  // Null is a key like any other. The cache lives for one call, so a change of language cannot
  // bring back dates written in the former one.
  function date(value: string | null) {
    const known = written.get(value) ?? formatShortDate(value, language)
    written.set(value, known)
    return known
  }
  // Holds retired assets too, so that their findings and inspections can still be labelled.
  const assets = new Map(inputs.assets.map((asset) => [asset.id, asset]))
  const sites = new Map(inputs.sites.map(({ id, name }) => [id, name]))
  const inUse = inputs.assets.filter(({ lifecycleStatus }) => lifecycleStatus !== 'RETIRED')

  // 'Crane' with code 'C-1' becomes 'Crane (C-1)'; a null or empty code leaves 'Crane'. The dash
  // for an unknown id matters for findings, which are not filtered by asset beforehand.
  function labelOf(id: string) {
    const asset = assets.get(id)
    if (!asset) return '—'
    return asset.assetCode ? `${asset.name} (${asset.assetCode})` : asset.name
  }

  const assetColumns = [
    t('columns.name'),
    t('columns.assetCode'),
    t('columns.type'),
    t('columns.status'),
    t('columns.lastInspection'),
    t('columns.nextDue'),
  ]
  // Must give its cells in the order of assetColumns.
  const rowOf = (asset: AssetListItem) => [
    asset.name,
    asset.assetCode ?? '—',
    textIn(language, asset.typeName, asset.typeNameAr),
    t(`assets:status.${asset.status}`),
    date(asset.lastInspectedAt),
    date(asset.nextDueAt),
  ]
  const assetsWith = (...statuses: AssetListItem['status'][]) => ({
    columns: assetColumns,
    rows: inUse.filter(({ status }) => statuses.includes(status)).map(rowOf),
  })
  // Puts the group in front, because byFirstCell sorts on that cell. An empty group name becomes a
  // dash.
  const assetsBy = (heading: string, groupOf: (asset: AssetListItem) => string) => ({
    columns: [heading, ...assetColumns],
    rows: inUse.map((asset) => [groupOf(asset) || '—', ...rowOf(asset)]).toSorted(byFirstCell),
  })

  const certificates = [...currentCertificates(inputs.certificates)].filter(({ equipmentId }) =>
    assets.has(equipmentId),
  )
  // An empty certificate type becomes a dash, while for the number only null does.
  const certificatesThat = (isMeant: (certificate: (typeof certificates)[number]) => boolean) => ({
    columns: [t('reports.asset'), t('detail.certType'), t('detail.certNumber'), t('detail.expiresAt')],
    rows: certificates
      .filter(isMeant)
      .map(({ equipmentId, certificateType, certificateNumber, expiresAt }) => [
        labelOf(equipmentId),
        certificateType || '—',
        certificateNumber ?? '—',
        date(expiresAt),
      ]),
  })
  // Compared with expiresAt as text, so both need the same year-first form. A certificate that
  // expires on this very day is included.
  const inAWeek = inDays(7)

  // The site cell joins what is known: site 'North' and area 'Yard' give 'North · Yard', an
  // unknown site leaves 'Yard', and neither gives the dash of assetsBy.
  return {
    inspectionCompliance: {
      columns: [...assetColumns, t('reports.compliant')],
      rows: inUse.map((asset) => [...rowOf(asset), asset.status === 'AVAILABLE' ? t('pdf.yes') : '—']),
    },
    failedAssets: assetsWith('FAILED', 'BLOCKED'),
    overdueInspections: assetsWith('INSPECTION_OVERDUE'),
    expiredCertificates: certificatesThat(isExpired),
    certificatesExpiring7Days: certificatesThat(
      (certificate) =>
        certificate.expiresAt !== null && !isExpired(certificate) && certificate.expiresAt <= inAWeek,
    ),
    openFindings: {
      columns: [t('reports.asset'), t('pdf.severity'), t('pdf.description'), t('pdf.date')],
      rows: inputs.findings
        .filter(({ status }) => status === 'OPEN')
        .map(({ equipmentId, severity, description, notes, createdAt }) => [
          labelOf(equipmentId),
          t(`assets:severity.${severity}`),
          [description, notes].filter(Boolean).join(' - '),
          date(createdAt),
        ]),
    },
    assetsBySite: assetsBy(t('reports.site'), ({ siteId, departmentArea }) =>
      [siteId && sites.get(siteId), departmentArea].filter(Boolean).join(' · '),
    ),
    assetsByContractor: assetsBy(t('fields.ownerContractor'), ({ ownerContractor }) => ownerContractor ?? ''),
    inspectionHistory: {
      columns: [t('reports.asset'), t('pdf.date'), t('pdf.result'), t('columns.nextDue')],
      rows: inputs.inspections
        .filter(({ equipmentId }) => assets.has(equipmentId))
        .map(({ equipmentId, inspectedAt, result, nextDueAt }) => [
          labelOf(equipmentId),
          date(inspectedAt),
          t(`assets:result.${result}`),
          date(nextDueAt),
        ]),
    },
  }
}
