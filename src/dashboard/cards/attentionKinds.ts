import type texts from '@/locales/en'
import type { IconName } from './icons'
import type { Tone } from './kpiTiles'

interface AttentionKind {
  page: string
  tone: Tone
  icon: IconName
}

const kind = (page: string, tone: Tone, icon: IconName): AttentionKind => ({ page, tone, icon })

/** What may need somebody's attention, with the page where they can do something about it. */
const ATTENTION_KINDS: Record<keyof typeof texts.dashboard.attention.kind, AttentionKind> = {
  EMERGENCY_OPEN: kind('/emergency', 'danger', 'emergency'),
  PERMIT_HANDOVER: kind('/permits?focus=', 'danger', 'permit'),
  PERMIT_SUSPENDED: kind('/permits?focus=', 'danger', 'permit'),
  PERMIT_EXPIRING: kind('/permits?focus=', 'warn', 'clock'),
  PERMIT_REVIEW: kind('/permits?focus=', 'warn', 'approval'),
  CRITICAL_CONTROL: kind('/critical-controls?focus=', 'danger', 'criticalControl'),
  RISK_ACCEPTANCE: kind('/permits?focus=', 'warn', 'riskAcceptance'),
  AUTHORITY_NOTICE: kind('/incidents', 'danger', 'emergency'),
  ASSET_BLOCKED: kind('/assets/:assetId', 'danger', 'blocked'),
  ASSET_FAILED: kind('/assets/:assetId', 'danger', 'site'),
  ASSET_CALIBRATION_FAILED: kind('/assets/:assetId', 'danger', 'gauge'),
  ASSET_CALIBRATION_EXPIRED: kind('/assets/:assetId', 'warn', 'gauge'),
  ASSET_CERTIFICATE_EXPIRED: kind('/assets/:assetId', 'warn', 'certificate'),
  ASSET_INSPECTION_OVERDUE: kind('/assets/:assetId', 'warn', 'overdueInspection'),
  ASSET_INSPECTION_DUE: kind('/assets/:assetId', 'warn', 'warning'),
  CERTIFICATE_EXPIRING: kind('/assets/:assetId', 'warn', 'certificate'),
  CAPA_OVERDUE: kind('/corrective-actions', 'danger', 'wrench'),
  CREDENTIAL_EXPIRED: kind('/workers?focus=', 'warn', 'worker'),
  CONTRACTOR_DOC: kind('/contractors?focus=', 'warn', 'contractor'),
  DRILL_DUE: kind('/emergency-preparedness', 'warn', 'drill'),
  FINAL_APPROVAL_MS: kind('/method-statements/:methodStatementId', 'warn', 'approval'),
  FINAL_APPROVAL_RA: kind('/risk-assessments/:riskAssessmentId', 'warn', 'approval'),
  MOC_AWAITING: kind('/moc?focus=', 'warn', 'change'),
  OBSERVATION_OPEN: kind('/observations?focus=', 'warn', 'observation'),
  MEDICAL_EXAM_DUE: kind('/medical-exams', 'warn', 'worker'),
  REFERENCE_REVIEW: kind('/references/:referenceId', 'warn', 'approval'),
  REFERENCE_EXPIRED: kind('/references/:referenceId', 'warn', 'certificate'),
  POLICY_RULE: kind('/policies', 'warn', 'approval'),
}

export const attentionKind = (code: string): AttentionKind =>
  Object.hasOwn(ATTENTION_KINDS, code)
    ? ATTENTION_KINDS[code as keyof typeof ATTENTION_KINDS]
    : kind('/dashboard', 'warn', 'observation')
