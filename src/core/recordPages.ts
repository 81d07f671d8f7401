/**
 * The page that shows a record, with every name that the backend has for its kind. `/` and `?focus=` at the end take the
 * record's id; another page learns it from its link's state, `{ record: <id> }`.
 */
const PAGES: readonly [page: string, ...kinds: string[]][] = [
  ['/about', 'safety_releases'],
  ['/assets', 'safety_equipment_certificates', 'safety_equipment_inspections'],
  ['/assets/', 'ASSET', 'EQUIPMENT', 'safety_equipment'],
  ['/assurance', 'ASSURANCE', 'ASSURANCE_CHECK'],
  ['/chemicals', 'CHEMICAL', 'CHEMICAL_NO_SDS'],
  ['/clients?focus=', 'CLIENT'],
  ['/contractors?focus=', 'CONTRACTOR', 'CONTRACTOR_DOC_NO_FILE', 'safety_contractors'],
  ['/corrective-actions', 'CORRECTIVE_ACTION', 'CAPA', 'safety_corrective_actions'],
  [
    '/critical-controls?focus=',
    'CRITICAL_CONTROL',
    'CONTROL_FAILURE_NO_EVIDENCE',
    'safety_critical_controls',
  ],
  ['/emergency', 'EMERGENCY', 'safety_emergency_reports'],
  ['/emergency-preparedness', 'EMERGENCY_PLAN', 'DRILL', 'safety_emergency_plans'],
  ['/incidents', 'INCIDENT', 'safety_incidents'],
  ['/lift-plans?focus=', 'LIFT_PLAN'],
  ['/medical-exams', 'MEDICAL_EXAM'],
  ['/method-statements/', 'METHOD_STATEMENT'],
  ['/moc?focus=', 'MOC', 'safety_moc'],
  ['/observations?focus=', 'OBSERVATION', 'safety_observations'],
  ['/permits', 'PERMIT_RULE'],
  ['/permits?focus=', 'PERMIT', 'SIMOPS', 'safety_permits'],
  ['/policies', 'POLICY_RULE', 'safety_policy_rules'],
  ['/privacy', 'data_subject_requests'],
  ['/projects', 'PROJECT', 'SITE'],
  ['/references/', 'REFERENCE', 'safety_requirements'],
  ['/risk-assessments/', 'RISK_ASSESSMENT'],
  ['/settings/compliance', 'security_incidents'],
  ['/settings/norva-time', 'safety_time_links'],
  ['/shift-logbook', 'SHIFT_LOGBOOK'],
  ['/tasks/', 'TASK', 'safety_tasks'],
  ['/toolbox-talks?focus=', 'TOOLBOX_TALK'],
  ['/worker-reports?focus=', 'WORKER_REPORT', 'safety_worker_reports'],
  ['/workers?focus=', 'WORKER', 'WORKER_COMPETENCY', 'COMPETENCY', 'CREDENTIAL_NO_FILE', 'safety_workers'],
]

/** The address of a record's page. Without an id it is that of its register; an unknown kind has none. */
export function recordPage(kind: string | null, id?: string | null): string | undefined {
  const [page] = PAGES.find(([, ...kinds]) => kinds.includes(kind ?? '')) ?? []
  return id && page && /[/=]$/.test(page) ? page + id : page?.replace(/(\/|\?focus=)$/, '')
}
