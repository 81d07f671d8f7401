/*
 * Tells, for a path or path pattern, where a page's code lies, which files of texts it needs at
 * first and what to ask the backend while the code is on its way. Building the table fetches no
 * page: that happens when `load` is called. The questions are sent ahead and their answers dropped
 * once the page has opened, so they are worth listing just when the page asks the same on opening.
 * The guard also looks them up by the current address, before it is known who the user is.
 */
import { ACTIVITY_KEYS, newTaskPath, type SafetyActivityKey } from '@/work/activities'
import type { PageSource } from './lazyPage'

/** The forms share most of what they are made of, so all of them are fetched as one file. */
const formPage = (activity: SafetyActivityKey): PageSource => ({
  // `lazyPage` takes the first export of what `load` gives, so the component made for the activity
  // is wrapped like a file with a single export.
  load: async () => {
    // The module is fetched for the first form that is opened; later imports of the same path get
    // the module already loaded.
    const { pageForActivity } = await import('@/tasks/pageForActivity')
    return { Page: pageForActivity(activity) }
  },
  texts: ['tasks', 'taskForms', 'limits'],
  asks: { list_norva_site_safety_policy_rules: { p_reference_id: null, p_applied_only: true } },
})

/** Every page of the signed-in frame. */
export const SIGNED_IN_PAGES: Record<string, PageSource> = {
  '/dashboard': {
    // The page waits for its code and these five files of texts together. A name added here can
    // thus delay its first showing, and one that fails to load fails the page.
    load: () => import('@/dashboard/DashboardPage'),
    texts: ['dashboard', 'hse', 'assets', 'moc', 'criticalControls'],
    asks: { get_norva_site_safety_dashboard: {} },
  },
  '/projects': {
    // The path in `import()` is written out because the bundler has to read it to give the page a
    // file of its own. It could not do so with a path put together at run time.
    load: () => import('@/organisation/ProjectsPage'),
    texts: ['projects', 'reports'],
    asks: { list_norva_site_safety_projects: {} },
  },
  '/man-hours': { load: () => import('@/hse/ManHoursPage'), texts: ['hsePages', 'reports'] },
  '/hse': { load: () => import('@/hse/HsePage'), texts: ['hsePages', 'hse', 'hseRegisters'] },
  '/workers': {
    // The empty object means a question without parameters, and it is still sent. Leaving `asks`
    // out is what keeps a page from asking ahead.
    load: () => import('@/workforce/WorkersPage'),
    texts: ['workforce', 'reports', 'permits', 'policies', 'hseRegisters'],
    asks: { list_norva_site_safety_workers: {} },
  },
  '/toolbox-talks': { load: () => import('@/workforce/ToolboxTalksPage'), texts: ['workforce', 'reports'] },
  '/permits': {
    // The guard sends users who are confined to permits to this path, so a change of the key has
    // to be made there too.
    load: () => import('@/permits/PermitsPage'),
    texts: ['permits', 'reports'],
    asks: { list_norva_site_safety_permits: { p_current: true } },
  },
  '/permits/library': {
    // The parameter has to be the one the page opens with. Asking ahead with another value would
    // fetch an answer that the page has no use for.
    load: () => import('@/permits/PermitLibraryPage'),
    texts: ['permits'],
    asks: { list_norva_site_safety_permit_library: { p_archived: false } },
  },
  '/critical-controls': {
    load: () => import('@/planning/CriticalControlsPage'),
    texts: ['criticalControls'],
    asks: { list_norva_site_safety_critical_controls: {} },
  },
  '/moc': {
    load: () => import('@/planning/MocPage'),
    texts: ['moc', 'reports'],
    asks: { list_norva_site_safety_mocs: {} },
  },
  '/reports': { load: () => import('@/reports/ReportCenterPage'), texts: ['reports'] },
  '/contractors': {
    // Files of texts are shared between pages: 'workforce' also serves the workers and the toolbox
    // talks. Renaming one means changing each entry that lists it.
    load: () => import('@/workforce/ContractorsPage'),
    texts: ['registers', 'workforce', 'permits', 'policies', 'reports'],
    asks: { list_norva_site_safety_contractors: {} },
  },
  '/clients': {
    load: () => import('@/organisation/ClientsPage'),
    texts: ['registers'],
    asks: { list_norva_site_safety_clients: {} },
  },
  '/settings/norva-time': {
    load: () => import('@/integrations/NorvaTimeLinkPage'),
    texts: ['timeLink'],
    asks: { get_norva_site_safety_time_integration: {} },
  },
  '/settings/integrations': {
    load: () => import('@/integrations/IntegrationsPage'),
    texts: ['settings'],
    asks: { list_norva_site_safety_webhooks: {} },
  },
  '/about': { load: () => import('@/shell/AboutUpdatesPage') },
  '/settings/compliance': {
    load: () => import('@/compliance/SecurityCompliancePage'),
    texts: ['compliance'],
    asks: { list_norva_site_safety_compliance: {} },
  },
  '/observations': {
    load: () => import('@/hse/ObservationsPage'),
    texts: ['hseRegisters', 'reports'],
    asks: { list_norva_site_safety_observations: {} },
  },
  '/worker-reports': {
    load: () => import('@/hse/WorkerReportsPage'),
    texts: ['participation'],
    asks: { list_norva_site_safety_worker_reports: {} },
  },
  '/assurance': { load: () => import('@/hse/AssurancePage'), texts: ['assurance'] },
  '/ppe': {
    load: () => import('@/workforce/PpeRegisterPage'),
    texts: ['hseRegisters'],
    asks: { list_norva_site_safety_ppe_issues: {} },
  },
  '/safety-committee': { load: () => import('@/workforce/SafetyCommitteePage'), texts: ['hseRegisters'] },
  '/shift-register': { load: () => import('@/site/ShiftRegisterPage'), texts: ['hseRegisters'] },
  '/medical-exams': {
    load: () => import('@/workforce/MedicalExamsPage'),
    texts: ['hseRegisters'],
    asks: { list_norva_site_safety_medical_exams: {} },
  },
  '/emergency-preparedness': {
    // One question brings both plans and drills, held in one object, where the chemicals below
    // come as a bare list.
    load: () => import('@/site/EmergencyPreparednessPage'),
    texts: ['registers', 'reports', 'hseRegisters', 'assets'],
    asks: { list_norva_site_safety_emergency: {} },
  },
  '/chemicals': {
    load: () => import('@/site/ChemicalsPage'),
    texts: ['registers', 'reports'],
    asks: { list_norva_site_safety_chemicals: {} },
  },
  '/tasks': { load: () => import('@/tasks/TasksListPage'), texts: ['tasks', 'help'] },
  '/tasks/new': { load: () => import('@/tasks/SelectActivityPage'), texts: ['tasks'] },
  ...Object.fromEntries(ACTIVITY_KEYS.map((activity) => [newTaskPath(activity), formPage(activity)])),
  '/tasks/:taskId': {
    // There is no `asks` here: it is fixed when the table is built and cannot carry the task's id,
    // which comes from the address.
    load: () => import('@/tasks/TaskDetailPage'),
    texts: ['tasks', 'taskResults', 'limits'],
  },
  '/media': {
    load: () => import('@/organisation/MediaCenterPage'),
    texts: ['media'],
    asks: { list_norva_site_safety_library_files: {} },
  },
  '/assets': {
    // '/assets/qr' puts the same question. The early answer is not carried from one page to the
    // other, since opening or leaving a page drops it.
    load: () => import('@/assets/AssetRegistryPage'),
    texts: ['assetPages', 'assets'],
    asks: { list_norva_site_safety_assets: {} },
  },
  '/assets/new': { load: () => import('@/assets/NewAssetPage'), texts: ['assetPages'] },
  '/assets/templates': { load: () => import('@/assets/TemplatesPage'), texts: ['assetPages'] },
  '/assets/reports': { load: () => import('@/assets/AssetReportsPage'), texts: ['assetPages', 'assets'] },
  '/assets/templates/new': { load: () => import('@/assets/NewTemplatePage'), texts: ['assetPages'] },
  '/assets/:assetId': {
    // Takes one segment after '/assets': '/assets/7' comes here, while '/assets/7/inspect' does
    // not.
    load: () => import('@/assets/AssetDetailPage'),
    texts: ['assetPages', 'assets', 'projects', 'hseRegisters'],
  },
  '/assets/:assetId/inspect': {
    load: () => import('@/assets/RunInspectionPage'),
    texts: ['assetPages', 'hseRegisters', 'assets', 'people'],
  },
  '/assets/qr': {
    // This path also fits '/assets/:assetId'. React Router prefers a fixed segment to a parameter
    // whatever the order of the entries; code that took the first match in this table would end at
    // the single asset instead.
    load: () => import('@/assets/AssetQrListPage'),
    texts: ['assetPages', 'assets'],
    asks: { list_norva_site_safety_assets: {} },
  },
  '/corrective-actions': {
    // Without `asks`, what the page needs from the backend is asked for only after its code and
    // texts have arrived.
    load: () => import('@/hse/CorrectiveActionsPage'),
    texts: ['assetPages', 'assets', 'reports'],
  },
  '/qr/:token': { load: () => import('@/assets/QrPassportPage'), texts: ['assetPages', 'assets'] },
  '/incidents': { load: () => import('@/hse/IncidentsPage'), texts: ['hsePages', 'reports', 'hse'] },
  '/emergency': { load: () => import('@/site/EmergencyPage'), texts: ['records'] },
  '/privacy': { load: () => import('@/compliance/PrivacySettingsPage'), texts: ['records'] },
  '/privacy-governance': {
    load: () => import('@/compliance/PrivacyGovernancePage'),
    texts: ['privacy'],
    asks: { get_norva_site_safety_privacy_governance: {} },
  },
  '/ai-provenance': {
    load: () => import('@/assistant/AiProvenancePage'),
    texts: ['aiProvenance'],
    asks: { list_norva_site_safety_ai_provenance: {} },
  },
  '/calculators': { load: () => import('@/permits/EngineeringCalculatorsPage'), texts: ['engineering'] },
  '/lift-plans': { load: () => import('@/permits/LiftPlansPage'), texts: ['engineering', 'registers'] },
  '/shift-logbook': {
    // Both questions go out together, and their answers are dropped together once the page has
    // opened. One that the page put later, say after a click, would be sent a second time.
    load: () => import('@/site/ShiftLogbookPage'),
    texts: ['hseRegisters', 'permits', 'hse', 'criticalControls'],
    asks: { get_norva_site_safety_site_now: {}, list_norva_site_safety_shift_logbook: {} },
  },
  '/safety-map': {
    load: () => import('@/site/SafetyMapPage'),
    texts: ['hseRegisters', 'permits'],
    asks: { get_norva_site_safety_zone_board: {} },
  },
  '/people': {
    load: () => import('@/organisation/PeoplePage'),
    texts: ['people'],
    asks: { list_norva_site_safety_people_identity: {} },
  },
  '/policies': { load: () => import('@/policies/PoliciesPage'), texts: ['policies', 'limits', 'references'] },
  '/policies/:referenceId': {
    load: () => import('@/policies/PolicyDocumentPage'),
    texts: ['policies', 'limits', 'references'],
  },
  '/references': { load: () => import('@/references/ReferenceLibraryPage'), texts: ['references'] },
  '/references/new': { load: () => import('@/references/NewReferencePage'), texts: ['references'] },
  '/references/review-queue': {
    // React Router puts the fixed names under '/references' before '/references/:referenceId', so
    // none of them can serve as the id of a reference.
    load: () => import('@/references/ReferenceReviewQueuePage'),
    texts: ['references'],
  },
  '/references/country-pack': { load: () => import('@/references/CountryPackPage'), texts: ['references'] },
  '/references/country-sources': {
    load: () => import('@/references/CountrySourcesPage'),
    texts: ['references'],
  },
  '/references/:referenceId': {
    load: () => import('@/references/ReferenceDetailPage'),
    texts: ['references', 'policies', 'limits'],
  },
  '/settings/ai-provider': {
    load: () => import('@/integrations/AIProviderSettingsPage'),
    texts: ['settings', 'methodStatements'],
    asks: { list_norva_site_safety_ai_provider_configurations: {} },
  },
  '/method-statements': {
    load: () => import('@/planning/MethodStatementListPage'),
    texts: ['methodStatements', 'reports'],
  },
  '/method-statements/:methodStatementId': {
    load: () => import('@/planning/MethodStatementDetailPage'),
    texts: ['methodStatements', 'governance', 'policies', 'projects'],
  },
  '/risk-assessments': { load: () => import('@/planning/RiskAssessmentsPage'), texts: ['methodStatements'] },
  '/risk-assessments/new/:methodStatementId': {
    // '/risk-assessments/new/7' fits this pattern and not the one for documents, which demands
    // 'document' as its last segment. The id here is that of a method statement, not of a risk
    // assessment.
    load: () => import('@/planning/NewRiskAssessmentPage'),
    texts: ['methodStatements', 'settings', 'policies'],
  },
  '/risk-assessments/library': {
    load: () => import('@/planning/PastAssessmentsLibraryPage'),
    texts: ['methodStatements'],
  },
  '/risk-assessments/:riskAssessmentId/document': {
    load: () => import('@/planning/RiskAssessmentDocumentPage'),
    texts: ['methodStatements', 'governance', 'policies'],
  },
  '/risk-assessments/:riskAssessmentId': {
    // Takes a single segment after '/risk-assessments', such as '7'. The word 'library' goes to
    // its own entry above, being fixed.
    load: () => import('@/planning/RiskAssessmentDetailPage'),
    texts: ['methodStatements', 'governance', 'policies'],
  },
  '/help': { load: () => import('@/assistant/HelpPage'), texts: ['help'] },
}
