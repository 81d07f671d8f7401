import type texts from '@/locales/en'
import type { IconName } from './icons'
import type { Tone } from './kpiTiles'

interface AttentionKind {
  /** The kind of record that it is about, whose page shows it. */
  record: string
  tone: Tone
  icon: IconName
}

const kind = (record: string, tone: Tone, icon: IconName): AttentionKind => ({ record, tone, icon })

/** What may need somebody's attention, with the record that they can do something about. */
const ATTENTION_KINDS: Record<keyof typeof texts.dashboard.attention.kind, AttentionKind> = {
  EMERGENCY_OPEN: kind('EMERGENCY', 'danger', 'emergency'),
  LONE_WORKER_MISSED: kind('PERMIT', 'danger', 'worker'),
  STOP_WORK_REQUEST: kind('WORKER_REPORT', 'danger', 'blocked'),
  WORKER_HAZARD: kind('WORKER_REPORT', 'danger', 'warning'),
  PERMIT_HANDOVER: kind('PERMIT', 'danger', 'permit'),
  PERMIT_SUSPENDED: kind('PERMIT', 'danger', 'permit'),
  PERMIT_EXPIRING: kind('PERMIT', 'warn', 'clock'),
  PERMIT_REVIEW: kind('PERMIT', 'warn', 'approval'),
  CRITICAL_CONTROL: kind('CRITICAL_CONTROL', 'danger', 'criticalControl'),
  RISK_ACCEPTANCE: kind('PERMIT', 'warn', 'riskAcceptance'),
  AUTHORITY_NOTICE: kind('INCIDENT', 'danger', 'emergency'),
  ASSET_BLOCKED: kind('ASSET', 'danger', 'blocked'),
  ASSET_FAILED: kind('ASSET', 'danger', 'site'),
  ASSET_CALIBRATION_FAILED: kind('ASSET', 'danger', 'gauge'),
  ASSET_CALIBRATION_EXPIRED: kind('ASSET', 'warn', 'gauge'),
  ASSET_CERTIFICATE_EXPIRED: kind('ASSET', 'warn', 'certificate'),
  ASSET_INSPECTION_OVERDUE: kind('ASSET', 'warn', 'overdueInspection'),
  ASSET_INSPECTION_DUE: kind('ASSET', 'warn', 'warning'),
  CERTIFICATE_EXPIRING: kind('ASSET', 'warn', 'certificate'),
  CAPA_OVERDUE: kind('CORRECTIVE_ACTION', 'danger', 'wrench'),
  CREDENTIAL_EXPIRED: kind('WORKER', 'warn', 'worker'),
  CONTRACTOR_DOC: kind('CONTRACTOR', 'warn', 'contractor'),
  DRILL_DUE: kind('EMERGENCY_PLAN', 'warn', 'drill'),
  FINAL_APPROVAL_MS: kind('METHOD_STATEMENT', 'warn', 'approval'),
  FINAL_APPROVAL_RA: kind('RISK_ASSESSMENT', 'warn', 'approval'),
  MOC_AWAITING: kind('MOC', 'warn', 'change'),
  MOC_OVERDUE: kind('MOC', 'danger', 'change'),
  OBSERVATION_OPEN: kind('OBSERVATION', 'warn', 'observation'),
  MEDICAL_EXAM_DUE: kind('MEDICAL_EXAM', 'warn', 'worker'),
  REFERENCE_REVIEW: kind('REFERENCE', 'warn', 'approval'),
  REFERENCE_EXPIRED: kind('REFERENCE', 'warn', 'certificate'),
  POLICY_RULE: kind('POLICY_RULE', 'warn', 'approval'),
}

export const attentionKind = (code: string): AttentionKind =>
  Object.hasOwn(ATTENTION_KINDS, code)
    ? ATTENTION_KINDS[code as keyof typeof ATTENTION_KINDS]
    : kind('', 'warn', 'observation')
