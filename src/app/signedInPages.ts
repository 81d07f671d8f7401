import { ACTIVITY_KEYS, newTaskPath, type SafetyActivityKey } from '@/work/activities'
import { type LazyPage, lazyPage } from './lazyPage'

/** The forms share most of what they are made of, so all of them are fetched as one file. */
const formPage = (activity: SafetyActivityKey) =>
  lazyPage(
    async () => {
      const { pageForActivity } = await import('@/tasks/pageForActivity')
      return { Page: pageForActivity(activity) }
    },
    { texts: ['tasks', 'policies'] },
  )

/** Every page of the signed-in frame, each a `lazyPage`. */
export const SIGNED_IN_PAGES: Record<string, LazyPage> = {
  '/dashboard': lazyPage(() => import('@/dashboard/DashboardPage'), {
    texts: ['dashboard', 'hse', 'assets', 'moc', 'criticalControls'],
    asks: { get_norva_site_safety_dashboard: {} },
  }),
  '/projects': lazyPage(() => import('@/organisation/ProjectsPage'), {
    texts: ['projects', 'reports'],
    asks: { list_norva_site_safety_projects: {} },
  }),
  '/man-hours': lazyPage(() => import('@/hse/ManHoursPage'), { texts: ['hsePages', 'reports'] }),
  '/hse': lazyPage(() => import('@/hse/HsePage'), { texts: ['hsePages', 'hse', 'hseRegisters'] }),
  '/workers': lazyPage(() => import('@/workforce/WorkersPage'), {
    texts: ['workforce', 'reports', 'permits', 'policies', 'hseRegisters'],
    asks: { list_norva_site_safety_workers: {} },
  }),
  '/toolbox-talks': lazyPage(() => import('@/workforce/ToolboxTalksPage'), {
    texts: ['workforce', 'reports'],
  }),
  '/permits': lazyPage(() => import('@/permits/PermitsPage'), {
    texts: ['permits', 'registers', 'assets', 'reports', 'people'],
    asks: { list_norva_site_safety_permits: { p_current: true } },
  }),
  '/permits/library': lazyPage(() => import('@/permits/PermitLibraryPage'), {
    texts: ['permits'],
    asks: { list_norva_site_safety_permit_library: { p_archived: false } },
  }),
  '/critical-controls': lazyPage(() => import('@/planning/CriticalControlsPage'), {
    texts: ['criticalControls'],
    asks: { list_norva_site_safety_critical_controls: {} },
  }),
  '/moc': lazyPage(() => import('@/planning/MocPage'), {
    texts: ['moc', 'reports'],
    asks: { list_norva_site_safety_mocs: {} },
  }),
  '/reports': lazyPage(() => import('@/reports/ReportCenterPage'), { texts: ['reports'] }),
  '/contractors': lazyPage(() => import('@/workforce/ContractorsPage'), {
    texts: ['registers', 'workforce', 'permits', 'reports'],
    asks: { list_norva_site_safety_contractors: {} },
  }),
  '/clients': lazyPage(() => import('@/organisation/ClientsPage'), {
    texts: ['registers'],
    asks: { list_norva_site_safety_clients: {} },
  }),
  '/settings/norva-time': lazyPage(() => import('@/integrations/NorvaTimeLinkPage'), {
    texts: ['timeLink'],
    asks: { get_norva_site_safety_time_integration: {} },
  }),
  '/settings/integrations': lazyPage(() => import('@/integrations/IntegrationsPage'), {
    texts: ['settings'],
    asks: { list_norva_site_safety_webhooks: {} },
  }),
  '/about': lazyPage(() => import('@/shell/AboutUpdatesPage')),
  '/settings/compliance': lazyPage(() => import('@/compliance/SecurityCompliancePage'), {
    texts: ['compliance'],
    asks: { list_norva_site_safety_compliance: {} },
  }),
  '/observations': lazyPage(() => import('@/hse/ObservationsPage'), {
    texts: ['hseRegisters', 'reports'],
    asks: { list_norva_site_safety_observations: {} },
  }),
  '/worker-reports': lazyPage(() => import('@/hse/WorkerReportsPage'), {
    texts: ['participation'],
    asks: { list_norva_site_safety_worker_reports: {} },
  }),
  '/assurance': lazyPage(() => import('@/hse/AssurancePage'), { texts: ['assurance'] }),
  '/ppe': lazyPage(() => import('@/workforce/PpeRegisterPage'), {
    texts: ['hseRegisters'],
    asks: { list_norva_site_safety_ppe_issues: {} },
  }),
  '/safety-committee': lazyPage(() => import('@/workforce/SafetyCommitteePage'), { texts: ['hseRegisters'] }),
  '/shift-register': lazyPage(() => import('@/site/ShiftRegisterPage'), { texts: ['hseRegisters'] }),
  '/medical-exams': lazyPage(() => import('@/workforce/MedicalExamsPage'), {
    texts: ['hseRegisters'],
    asks: { list_norva_site_safety_medical_exams: {} },
  }),
  '/emergency-preparedness': lazyPage(() => import('@/site/EmergencyPreparednessPage'), {
    texts: ['registers', 'reports', 'hseRegisters', 'assets'],
    asks: { list_norva_site_safety_emergency: {} },
  }),
  '/chemicals': lazyPage(() => import('@/site/ChemicalsPage'), {
    texts: ['registers', 'reports'],
    asks: { list_norva_site_safety_chemicals: {} },
  }),
  '/tasks': lazyPage(() => import('@/tasks/TasksListPage'), { texts: ['tasks', 'help'] }),
  '/tasks/new': lazyPage(() => import('@/tasks/SelectActivityPage'), { texts: ['tasks'] }),
  ...Object.fromEntries(ACTIVITY_KEYS.map((activity) => [newTaskPath(activity), formPage(activity)])),
  '/tasks/:taskId': lazyPage(() => import('@/tasks/TaskDetailPage'), {
    texts: ['tasks', 'policies', 'references', 'governance', 'methodStatements', 'projects'],
  }),
  '/media': lazyPage(() => import('@/organisation/MediaCenterPage'), {
    texts: ['media'],
    asks: { list_norva_site_safety_library_files: {} },
  }),
  '/assets': lazyPage(() => import('@/assets/AssetRegistryPage'), {
    texts: ['assetPages', 'assets'],
    asks: { list_norva_site_safety_assets: {} },
  }),
  '/assets/new': lazyPage(() => import('@/assets/NewAssetPage'), { texts: ['assetPages'] }),
  '/assets/templates': lazyPage(() => import('@/assets/TemplatesPage'), { texts: ['assetPages'] }),
  '/assets/reports': lazyPage(() => import('@/assets/AssetReportsPage'), { texts: ['assetPages', 'assets'] }),
  '/assets/templates/new': lazyPage(() => import('@/assets/NewTemplatePage'), { texts: ['assetPages'] }),
  '/assets/:assetId': lazyPage(() => import('@/assets/AssetDetailPage'), {
    texts: ['assetPages', 'assets', 'projects', 'hseRegisters'],
  }),
  '/assets/:assetId/inspect': lazyPage(() => import('@/assets/RunInspectionPage'), {
    texts: ['assetPages', 'hseRegisters', 'assets'],
  }),
  '/assets/qr': lazyPage(() => import('@/assets/AssetQrListPage'), {
    texts: ['assetPages', 'assets'],
    asks: { list_norva_site_safety_assets: {} },
  }),
  '/corrective-actions': lazyPage(() => import('@/hse/CorrectiveActionsPage'), {
    texts: ['assetPages', 'assets', 'reports'],
  }),
  '/qr/:token': lazyPage(() => import('@/assets/QrPassportPage'), { texts: ['assetPages', 'assets'] }),
  '/incidents': lazyPage(() => import('@/hse/IncidentsPage'), { texts: ['hsePages', 'reports', 'hse'] }),
  '/emergency': lazyPage(() => import('@/site/EmergencyPage'), { texts: ['records'] }),
  '/privacy': lazyPage(() => import('@/compliance/PrivacySettingsPage'), { texts: ['records'] }),
  '/privacy-governance': lazyPage(() => import('@/compliance/PrivacyGovernancePage'), {
    texts: ['privacy'],
    asks: { get_norva_site_safety_privacy_governance: {} },
  }),
  '/ai-provenance': lazyPage(() => import('@/assistant/AiProvenancePage'), {
    texts: ['aiProvenance'],
    asks: { list_norva_site_safety_ai_provenance: {} },
  }),
  '/calculators': lazyPage(() => import('@/permits/EngineeringCalculatorsPage'), { texts: ['engineering'] }),
  '/lift-plans': lazyPage(() => import('@/permits/LiftPlansPage'), { texts: ['engineering', 'registers'] }),
  '/shift-logbook': lazyPage(() => import('@/site/ShiftLogbookPage'), {
    texts: ['hseRegisters', 'permits', 'hse', 'criticalControls'],
    asks: { list_norva_site_safety_shift_logbook: {} },
  }),
  '/safety-map': lazyPage(() => import('@/site/SafetyMapPage'), {
    texts: ['hseRegisters', 'permits'],
    asks: { get_norva_site_safety_zone_board: {} },
  }),
  '/people': lazyPage(() => import('@/organisation/PeoplePage'), {
    texts: ['people'],
    asks: { list_norva_site_safety_people_identity: {} },
  }),
  '/policies': lazyPage(() => import('@/policies/PoliciesPage'), { texts: ['policies', 'references'] }),
  '/policies/:referenceId': lazyPage(() => import('@/policies/PolicyDocumentPage'), {
    texts: ['policies', 'references'],
  }),
  '/references': lazyPage(() => import('@/references/ReferenceLibraryPage'), { texts: ['references'] }),
  '/references/new': lazyPage(() => import('@/references/NewReferencePage'), { texts: ['references'] }),
  '/references/review-queue': lazyPage(() => import('@/references/ReferenceReviewQueuePage'), {
    texts: ['references'],
  }),
  '/references/country-pack': lazyPage(() => import('@/references/CountryPackPage'), {
    texts: ['references'],
  }),
  '/references/country-sources': lazyPage(() => import('@/references/CountrySourcesPage'), {
    texts: ['references'],
  }),
  '/references/:referenceId': lazyPage(() => import('@/references/ReferenceDetailPage'), {
    texts: ['references', 'policies'],
  }),
  '/settings/ai-provider': lazyPage(() => import('@/integrations/AIProviderSettingsPage'), {
    texts: ['settings', 'methodStatements'],
    asks: { list_norva_site_safety_ai_provider_configurations: {} },
  }),
  '/method-statements': lazyPage(() => import('@/planning/MethodStatementListPage'), {
    texts: ['methodStatements', 'reports'],
  }),
  '/method-statements/:methodStatementId': lazyPage(() => import('@/planning/MethodStatementDetailPage'), {
    texts: ['methodStatements', 'governance', 'policies', 'projects', 'assetPages', 'assets'],
  }),
  '/risk-assessments': lazyPage(() => import('@/planning/RiskAssessmentsPage'), {
    texts: ['methodStatements'],
  }),
  '/risk-assessments/new/:methodStatementId': lazyPage(() => import('@/planning/NewRiskAssessmentPage'), {
    texts: ['methodStatements', 'settings', 'policies'],
  }),
  '/risk-assessments/library': lazyPage(() => import('@/planning/PastAssessmentsLibraryPage'), {
    texts: ['methodStatements'],
  }),
  '/risk-assessments/:riskAssessmentId/document': lazyPage(
    () => import('@/planning/RiskAssessmentDocumentPage'),
    { texts: ['methodStatements', 'governance', 'policies'] },
  ),
  '/risk-assessments/:riskAssessmentId': lazyPage(() => import('@/planning/RiskAssessmentDetailPage'), {
    texts: ['methodStatements', 'governance', 'policies', 'assetPages', 'assets'],
  }),
  '/help': lazyPage(() => import('@/assistant/HelpPage'), { texts: ['help'] }),
}
