/** The pages behind the sections' lines. What is not named here leads to the start. */

export const WORK_QUEUE_LINKS: Record<string, string | undefined> = {
  observationsOpen: '/observations',
  capaOverdue: '/corrective-actions',
  myActions: '/corrective-actions',
  mocAwaiting: '/moc',
  mocImpactsOpen: '/moc',
  incidentsOpen: '/incidents',
  assuranceChecks: '/assurance',
  effectivenessPending: '/assurance',
  sifToReview: '/incidents',
  liftPlansToReview: '/lift-plans',
  riskAcceptances: '/permits?view=REGISTER',
  workerReportsNew: '/worker-reports',
  documentChecks: '/contractors',
  dataSubjectRequests: '/privacy-governance',
}

export const EVIDENCE_GAP_LINKS: Record<string, string | undefined> = {
  CHEMICAL_NO_SDS: '/chemicals',
  CONTRACTOR_DOC_NO_FILE: '/contractors?focus=',
  CREDENTIAL_NO_FILE: '/workers?focus=',
  CONTROL_FAILURE_NO_EVIDENCE: '/critical-controls?focus=',
}

export const ACTIVITY_RECORD_LINKS: Record<string, string | undefined> = {
  TASK: '/tasks/:taskId',
  METHOD_STATEMENT: '/method-statements/:methodStatementId',
  RISK_ASSESSMENT: '/risk-assessments/:riskAssessmentId',
  PERMIT: '/permits?focus=',
  CRITICAL_CONTROL: '/critical-controls?focus=',
  MOC: '/moc?focus=',
  INCIDENT: '/incidents',
  OBSERVATION: '/observations?focus=',
  WORKER_REPORT: '/worker-reports?focus=',
  LIFT_PLAN: '/lift-plans?focus=',
  SHIFT_LOGBOOK: '/shift-logbook',
  EMERGENCY: '/emergency',
  WORKER: '/workers?focus=',
  EQUIPMENT: '/assets/:assetId',
  TOOLBOX_TALK: '/toolbox-talks?focus=',
  CONTRACTOR: '/contractors?focus=',
  ASSURANCE_CHECK: '/assurance',
}
