import { backendService } from '@/core/backendService'
import type { AssetStatus } from './assetRecords'

/** The work that needs assets: one of these. */
export interface LinkedAssetsScope {
  taskId?: string
  methodStatementId?: string
  riskAssessmentId?: string
}

export interface LinkedAsset {
  linkId: string
  equipmentId: string
  name: string
  assetCode: string | null
  typeName: string
  typeNameAr: string | null
  status: AssetStatus
  expiredCertificates: number
  criticalFindings: number
  lastInspectedAt: string | null
  purpose: string | null
  /** Where it was linked, and so where the link can be taken away. */
  linkedVia: 'TASK' | 'METHOD_STATEMENT'
}

export interface LinkedAssets {
  readiness: 'NO_ASSETS' | 'READY' | 'ATTENTION_REQUIRED' | 'NOT_READY'
  assets: LinkedAsset[]
}

const backend = backendService({
  unavailable: 'Service unavailable.',
  refused: 'The request was not completed.',
})

/** Which assets a piece of work needs, and whether they may be used. */
class AssetLinksService {
  getLinkedAssets({ taskId, methodStatementId, riskAssessmentId }: LinkedAssetsScope) {
    return backend.call<LinkedAssets>('get_norva_site_safety_linked_assets', {
      p_task_id: taskId ?? null,
      p_method_statement_id: methodStatementId ?? null,
      p_risk_assessment_id: riskAssessmentId ?? null,
    })
  }

  link(assetId: string, { taskId, methodStatementId }: LinkedAssetsScope, purpose: string) {
    return backend.act('link_norva_site_safety_asset', {
      p_equipment_id: assetId,
      p_task_id: taskId ?? null,
      p_method_statement_id: taskId ? null : (methodStatementId ?? null),
      p_purpose: purpose || null,
    })
  }

  unlink(linkId: string) {
    return backend.act('unlink_norva_site_safety_asset', { p_link_id: linkId })
  }
}

export const assetLinksService = new AssetLinksService()
