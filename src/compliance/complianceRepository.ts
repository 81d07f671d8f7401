import { backendService } from '@/core/backendService'

/** A record of any register: which fields it has is declared in `complianceRegisters.ts`. */
export interface ComplianceRecord {
  id: string
  /** How many files were attached. */
  evidence: number
  details?: Record<string, string>
  /** Of an exception: who has written in it, as its decision sends it back. */
  seen?: Record<string, string>
  [field: string]: unknown
}

export interface ApplicabilityAssessment {
  id: string
  status: string
  reviewerName: string | null
  decisionNote: string | null
  earlyWarningHours: number | null
  notificationHours: number | null
  finalReportDays: number | null
  details: Record<string, string>
  decidedAt: string | null
  decidedByName: string | null
}

export type RegisterList = 'controls' | 'incidents' | 'vulnerabilities' | 'suppliers' | 'exceptions'
export type RecordKind = 'ASSESSMENT' | 'CONTROL' | 'INCIDENT' | 'VULNERABILITY' | 'SUPPLIER' | 'EXCEPTION'

export type ComplianceSnapshot = Record<RegisterList, ComplianceRecord[]> & {
  assessment: ApplicabilityAssessment | null
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

class ComplianceRepository {
  list() {
    return backend.call<ComplianceSnapshot>('list_norva_site_safety_compliance')
  }

  /** The assessment has no id: there is one for each organisation. */
  save(kind: RecordKind, id: string | null, fields: object) {
    return backend.callOnce('save_norva_site_safety_compliance_record', {
      p_kind: kind,
      p_id: id,
      p_fields: fields,
    })
  }

  decideException({ id, seen }: ComplianceRecord, decision: 'APPROVE' | 'REJECT' | 'CLOSE', note: string) {
    return backend.act('decide_norva_site_safety_compliance_exception', {
      p_id: id,
      p_decision: decision,
      p_note: note,
      p_seen: seen ?? null,
    })
  }

  /** Adds what NIS2 asks for as controls to be assessed. */
  seedNis2() {
    return backend.call('seed_norva_site_safety_nis2_register')
  }
}

export const complianceRepository = new ComplianceRepository()
