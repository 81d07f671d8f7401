/*
 * Describes the compliance registers as data: which fields a record's form has, which list of the
 * snapshot holds the records, how one is titled and which field its badge shows.
 * SecurityCompliancePage builds its tabs from COMPLIANCE_SECTIONS and hands the chosen section to
 * one common card, so a register is extended here rather than in a component of its own. Small
 * helpers build the field entries, and complianceBadgeStatus turns the value of a badge field into
 * one of a few looks.
 */
import type { ComplianceRecord, RecordKind, RegisterList } from './complianceRepository'

/** A field of a record's form. */
export interface ComplianceField {
  /**
   * Name of the value in the record, or among its details when detail is set.
   */
  key: string
  /**
   * Besides the plain inputs, 'user' and 'exception' stand for a reference to another record; in
   * the sections below they go with keys such as ownerUserId and exceptionId.
   */
  kind: 'text' | 'textarea' | 'select' | 'user' | 'exception' | 'bool' | 'date' | 'datetime' | 'number'
  required?: boolean
  /** For a select, in their order. */
  options?: readonly string[]
  /** Kept among the record's details. */
  detail?: boolean
}

/**
 * These ids also serve as tab values and complete the translation keys of the tabs, so a new one
 * needs a text there. Note that 'register' is the id of the section whose list is called
 * 'controls'.
 */
export type RegisterId = 'register' | 'incidents' | 'vulnerabilities' | 'suppliers' | 'exceptions'

export interface ComplianceSection {
  id: RegisterId
  /**
   * The assessment is left out because it is a single object in the snapshot, not a list of
   * records.
   */
  kind: Exclude<RecordKind, 'ASSESSMENT'>
  list: RegisterList
  /** The field that its badge shows. */
  badge: 'status' | 'stage' | 'criticality'
  /**
   * Record fields are typed unknown, which is why the titles below convert with String or go
   * through joined.
   */
  title: (record: ComplianceRecord) => string
  fields: readonly ComplianceField[]
}

/**
 * The extra properties are spread last, so they win over the default kind: text('reviewDate', {
 * kind: 'date' }) is a date field, not a text field.
 */
const text = (key: string, more: Partial<ComplianceField> = {}): ComplianceField => ({
  key,
  kind: 'text',
  ...more,
})
/**
 * Takes further properties as well, for instance required or detail; a kind among them would
 * replace 'textarea'.
 */
const area = (key: string, more: Partial<ComplianceField> = {}) => text(key, { kind: 'textarea', ...more })
const select = (key: string, options: readonly string[]) => text(key, { kind: 'select', options })
/**
 * Shared by fields that are required and otherwise keep their helper's defaults. Where a kind is
 * given too, required is written out beside it.
 */
const required = { required: true }

/**
 * Used for the severity of incidents and vulnerabilities and also for the criticality of
 * suppliers, so a change here reaches all three forms.
 */
const SEVERITY_LEVELS = ['LOW', 'MEDIUM', 'HIGH', 'CRITICAL']
const CONTROL_STATUSES = [
  'NOT_ASSESSED',
  'APPLICABLE',
  'IMPLEMENTED',
  'TESTED',
  'EVIDENCE_VERIFIED',
  'LEGAL_REVIEW_REQUIRED',
  'EXCEPTION_APPROVED',
  'NOT_APPLICABLE',
]
/**
 * The order is the one in which the select offers the stages. Nothing in this list itself prevents
 * a stage from being skipped.
 */
const INCIDENT_STAGES = [
  'DETECTED',
  'CLASSIFIED',
  'ASSESSED',
  'CONTAINED',
  'ESCALATED',
  'REGULATORY_DECISION',
  'EARLY_WARNING_SENT',
  'NOTIFIED',
  'PROGRESS_REPORTED',
  'FINAL_REPORTED',
  'CLOSED',
]
const VULNERABILITY_STATUSES = [
  'IDENTIFIED',
  'TRIAGED',
  'CLASSIFIED',
  'ASSIGNED',
  'REMEDIATING',
  'MITIGATED',
  'VERIFIED',
  'CLOSED',
]
export const ASSESSMENT_STATUSES = [
  'NOT_ASSESSED',
  'ASSESSED',
  'APPLICABLE',
  'NOT_APPLICABLE',
  'LEGAL_REVIEW_REQUIRED',
]

/**
 * Fields of the assessment rather than of a register, hence outside COMPLIANCE_SECTIONS. None is
 * required, and both selects offer UNKNOWN as their first option.
 */
export const NIS2_APPLICABILITY_FIELDS: readonly ComplianceField[] = [
  text('entityType'),
  text('sector'),
  text('sizeCategory'),
  text('memberState'),
  text('nationalLaw'),
  select('entityStatus', ['UNKNOWN', 'ESSENTIAL', 'IMPORTANT', 'NOT_IN_SCOPE']),
  area('sectorRules'),
  select('implementingRegulation', ['UNKNOWN', 'YES', 'NO']),
]

/**
 * Each key becomes a text area marked as a detail at the end of the supplier form, in this order.
 */
const SUPPLIER_DETAILS: string[] = [
  'contractReference',
  'dependency',
  'dataHandled',
  'cyberPractices',
  'secureDevelopment',
  'vulnerabilityHistory',
  'resilience',
  'concentrationRisk',
  'securityRequirements',
  'trainingRequirements',
  'exitStrategy',
  'continuityPlan',
]

/**
 * Leaves out empty, null and missing parts, so no stray separator remains: joined('Pump', '')
 * gives 'Pump', and joined('Pump', 'Repair') gives 'Pump · Repair'.
 */
const joined = (...parts: unknown[]) => parts.filter(Boolean).join(' · ')

export const COMPLIANCE_SECTIONS: readonly ComplianceSection[] = [
  {
    id: 'register',
    kind: 'CONTROL',
    list: 'controls',
    badge: 'status',
    title: ({ regulation, requirementSummary }) => joined(regulation, requirementSummary),
    fields: [
      text('regulation', required),
      text('requirementRef'),
      text('jurisdiction'),
      area('requirementSummary', required),
      area('norvaControl'),
      text('ownerUserId', { kind: 'user' }),
      text('systemComponent'),
      text('evidenceType'),
      area('testDescription'),
      text('frequency'),
      select('status', CONTROL_STATUSES),
      text('policyVersion'),
      text('effectiveDate', { kind: 'date' }),
      text('legalReview', { kind: 'bool' }),
      text('exceptionId', { kind: 'exception' }),
      area('remediation'),
    ],
  },
  {
    id: 'incidents',
    kind: 'INCIDENT',
    list: 'incidents',
    badge: 'stage',
    title: ({ title }) => String(title),
    fields: [
      text('title', required),
      text('detectedAt', { kind: 'datetime', required: true }),
      select('severity', SEVERITY_LEVELS),
      select('stage', INCIDENT_STAGES),
      area('description'),
      text('affectedSystems'),
      text('personalDataInvolved', { kind: 'bool' }),
      text('significant', { kind: 'bool' }),
      select('reportability', ['UNDECIDED', 'REPORTABLE', 'NOT_REPORTABLE', 'LEGAL_REVIEW_REQUIRED']),
      text('authority'),
      area('containment'),
      area('lessonsLearned'),
    ],
  },
  {
    id: 'vulnerabilities',
    kind: 'VULNERABILITY',
    list: 'vulnerabilities',
    badge: 'status',
    // The identifier is optional and brings its own brackets: asset 'Gateway', title 'Old
    // firmware' and identifier 'V-7' give 'Gateway · Old firmware (V-7)'; without the identifier
    // the brackets go too.
    title: ({ asset, title, identifier }) =>
      joined(asset, title) + (identifier ? ` (${String(identifier)})` : ''),
    fields: [
      text('asset', required),
      text('title', required),
      text('identifier'),
      select('severity', SEVERITY_LEVELS),
      select('status', VULNERABILITY_STATUSES),
      text('ownerUserId', { kind: 'user' }),
      text('deadline', { kind: 'date' }),
      text('exposure'),
      area('remediation'),
      area('compensatingControl'),
      text('exceptionId', { kind: 'exception' }),
      area('verificationNote'),
    ],
  },
  {
    id: 'suppliers',
    kind: 'SUPPLIER',
    list: 'suppliers',
    badge: 'criticality',
    // A supplier has a status as well, but its badge shows the criticality.
    title: ({ name, service }) => joined(name, service),
    fields: [
      text('name', required),
      text('service'),
      select('criticality', SEVERITY_LEVELS),
      select('status', ['ACTIVE', 'EXITED']),
      text('reviewDate', { kind: 'date' }),
      text('incidentNotificationDuty', { kind: 'bool' }),
      text('auditRights', { kind: 'bool' }),
      ...SUPPLIER_DETAILS.map((key) => area(key, { detail: true })),
    ],
  },
  {
    id: 'exceptions',
    kind: 'EXCEPTION',
    list: 'exceptions',
    badge: 'status',
    // The badge of an exception shows its status, yet the form has no such field: decisions go
    // through decideException in the repository, not through an ordinary save.
    title: ({ requirement }) => String(requirement),
    fields: [
      text('requirement', required),
      area('reason', required),
      text('scope'),
      area('risk'),
      area('compensatingControl'),
      text('ownerUserId', { kind: 'user' }),
      text('expiresOn', { kind: 'date', required: true }),
      text('reviewDate', { kind: 'date' }),
    ],
  },
]

/**
 * Maps values of the badge fields to the names of looks that StatusBadge-style statuses use, so
 * the results are not statements about the record: CRITICAL becomes 'EXPIRED' although nothing has
 * run out, and HIGH becomes 'EXPIRING_SOON'. The three groups share no value; if one stood in two,
 * the later group would win. Values in none of them, such as MEDIUM or IMPLEMENTED, fall back to
 * 'PENDING'.
 */
const TONES: Record<string, string> = {
  ...Object.fromEntries(
    ['CRITICAL', 'EXPIRED', 'REQUIRES_REVIEW', 'REJECTED', 'APPLICABLE'].map((value) => [value, 'EXPIRED']),
  ),
  ...Object.fromEntries(
    ['HIGH', 'PROPOSED', 'LEGAL_REVIEW_REQUIRED', 'NOT_ASSESSED', 'DETECTED'].map((value) => [
      value,
      'EXPIRING_SOON',
    ]),
  ),
  ...Object.fromEntries(
    ['CLOSED', 'VERIFIED', 'EVIDENCE_VERIFIED', 'APPROVED', 'NOT_APPLICABLE'].map((value) => [
      value,
      'VALID',
    ]),
  ),
}

/** How a badge over one of these values looks. */
export const complianceBadgeStatus = (value: string) => TONES[value] ?? 'PENDING'
