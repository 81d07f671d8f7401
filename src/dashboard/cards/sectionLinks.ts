/** The pages behind the counters of what waits. What is not named here leads to the start. */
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
