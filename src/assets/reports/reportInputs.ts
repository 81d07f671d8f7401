/*
 * Declares the five lists the reports are made of and how each is loaded. REPORT_SOURCES has one
 * loader under the name of each ReportInputs field, so results can be put together by key. Assets
 * and findings come from assetService, certificates and inspections are queried here, and sites
 * are taken out of the projects list.
 */
import { backendService } from '@/core/backendService'
import { projectsRepository } from '@/organisation/projectsRepository'
import type { AssetCertificate, AssetFinding, AssetListItem, InspectionRecord } from '../assetRecords'
import { assetService } from '../assetService'

const backend = backendService({ unavailable: 'Service unavailable.' })

/** Certificates and inspections of all assets name theirs. */
type OfAsset<Row> = Row & { id: string; equipmentId: string }

/** What the reports are made of. */
export interface ReportInputs {
  assets: AssetListItem[]
  findings: AssetFinding[]
  certificates: OfAsset<Omit<AssetCertificate, 'createdBy'>>[]
  inspections: OfAsset<Pick<InspectionRecord, 'result' | 'inspectedAt' | 'nextDueAt'>>[]
  sites: { id: string; name: string }[]
}

export const REPORT_SOURCES = {
  assets: () => assetService.listAssets(),
  findings: () => assetService.listFindings(),
  // Each alias before a colon must match a field of the row type, or that field stays undefined in
  // the reports.
  certificates: () =>
    backend.list<ReportInputs['certificates'][number]>((client) =>
      client
        .from('safety_equipment_certificates')
        .select(
          `id, equipmentId:equipment_id, certificateType:certificate_type, certificateNumber:certificate_number,
           issuedBy:issued_by, issuedAt:issued_at, expiresAt:expires_at, isAssetUseBlocking:is_asset_use_blocking,
           createdAt:created_at`,
        )
        .order('expires_at'),
    ),
  // Newest first; the history report only filters these rows, so it shows them in this order.
  inspections: () =>
    backend.list<ReportInputs['inspections'][number]>((client) =>
      client
        .from('safety_equipment_inspections')
        .select('id, equipmentId:equipment_id, result, inspectedAt:inspected_at, nextDueAt:next_due_at')
        .order('inspected_at', { ascending: false }),
    ),
  // A failure is passed on unchanged; only a success has its data narrowed to the sites.
  sites: async () => {
    const places = await projectsRepository.list()
    return places.success ? { ...places, data: places.data.sites } : places
  },
}
