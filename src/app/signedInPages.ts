import type { ComponentType } from 'react'
import { ACTIVITY_KEYS, newTaskPath, type SafetyActivityKey } from '@/work/activities'
import { lazyPage } from './lazyPage'

/** The forms share most of what they are made of, so all of them are fetched as one file. */
const formPage = (activity: SafetyActivityKey) =>
  lazyPage(async () => {
    const { pageForActivity } = await import('@/tasks/pageForActivity')
    return { Page: pageForActivity(activity) }
  })

/** Every page of the signed-in frame, each a `lazyPage`. */
export const SIGNED_IN_PAGES: Record<string, ComponentType> = {
  '/dashboard': lazyPage(() => import('@/dashboard/DashboardPage')),
  '/projects': lazyPage(() => import('@/organisation/ProjectsPage')),
  '/man-hours': lazyPage(() => import('@/hse/ManHoursPage')),
  '/hse': lazyPage(() => import('@/hse/HsePage')),
  '/workers': lazyPage(() => import('@/workforce/WorkersPage')),
  '/toolbox-talks': lazyPage(() => import('@/workforce/ToolboxTalksPage')),
  '/permits': lazyPage(() => import('@/permits/PermitsPage')),
  '/permits/library': lazyPage(() => import('@/permits/PermitLibraryPage')),
  '/critical-controls': lazyPage(() => import('@/planning/CriticalControlsPage')),
  '/moc': lazyPage(() => import('@/planning/MocPage')),
  '/reports': lazyPage(() => import('@/reports/ReportCenterPage')),
  '/contractors': lazyPage(() => import('@/workforce/ContractorsPage')),
  '/clients': lazyPage(() => import('@/organisation/ClientsPage')),
  '/settings/norva-time': lazyPage(() => import('@/integrations/NorvaTimeLinkPage')),
  '/settings/integrations': lazyPage(() => import('@/integrations/IntegrationsPage')),
  '/about': lazyPage(() => import('@/shell/AboutUpdatesPage')),
  '/settings/compliance': lazyPage(() => import('@/compliance/SecurityCompliancePage')),
  '/observations': lazyPage(() => import('@/hse/ObservationsPage')),
  '/worker-reports': lazyPage(() => import('@/hse/WorkerReportsPage')),
  '/assurance': lazyPage(() => import('@/hse/AssurancePage')),
  '/ppe': lazyPage(() => import('@/workforce/PpeRegisterPage')),
  '/safety-committee': lazyPage(() => import('@/workforce/SafetyCommitteePage')),
  '/shift-register': lazyPage(() => import('@/site/ShiftRegisterPage')),
  '/medical-exams': lazyPage(() => import('@/workforce/MedicalExamsPage')),
  '/emergency-preparedness': lazyPage(() => import('@/site/EmergencyPreparednessPage')),
  '/chemicals': lazyPage(() => import('@/site/ChemicalsPage')),
  '/tasks': lazyPage(() => import('@/tasks/TasksListPage')),
  '/tasks/new': lazyPage(() => import('@/tasks/SelectActivityPage')),
  ...Object.fromEntries(ACTIVITY_KEYS.map((activity) => [newTaskPath(activity), formPage(activity)])),
  '/tasks/:taskId': lazyPage(() => import('@/tasks/TaskDetailPage')),
  '/media': lazyPage(() => import('@/organisation/MediaCenterPage')),
  '/assets': lazyPage(() => import('@/assets/AssetRegistryPage')),
  '/assets/new': lazyPage(() => import('@/assets/NewAssetPage')),
  '/assets/templates': lazyPage(() => import('@/assets/TemplatesPage')),
  '/assets/reports': lazyPage(() => import('@/assets/AssetReportsPage')),
  '/assets/templates/new': lazyPage(() => import('@/assets/NewTemplatePage')),
  '/assets/:assetId': lazyPage(() => import('@/assets/AssetDetailPage')),
  '/assets/:assetId/inspect': lazyPage(() => import('@/assets/RunInspectionPage')),
  '/assets/qr': lazyPage(() => import('@/assets/AssetQrListPage')),
  '/corrective-actions': lazyPage(() => import('@/hse/CorrectiveActionsPage')),
  '/qr/:token': lazyPage(() => import('@/assets/QrPassportPage')),
  '/incidents': lazyPage(() => import('@/hse/IncidentsPage')),
  '/emergency': lazyPage(() => import('@/site/EmergencyPage')),
  '/privacy': lazyPage(() => import('@/compliance/PrivacySettingsPage')),
  '/privacy-governance': lazyPage(() => import('@/compliance/PrivacyGovernancePage')),
  '/ai-provenance': lazyPage(() => import('@/assistant/AiProvenancePage')),
  '/calculators': lazyPage(() => import('@/permits/EngineeringCalculatorsPage')),
  '/lift-plans': lazyPage(() => import('@/permits/LiftPlansPage')),
  '/shift-logbook': lazyPage(() => import('@/site/ShiftLogbookPage')),
  '/safety-map': lazyPage(() => import('@/site/SafetyMapPage')),
  '/people': lazyPage(() => import('@/organisation/PeoplePage')),
  '/policies': lazyPage(() => import('@/policies/PoliciesPage')),
  '/policies/:referenceId': lazyPage(() => import('@/policies/PolicyDocumentPage')),
  '/references': lazyPage(() => import('@/references/ReferenceLibraryPage')),
  '/references/new': lazyPage(() => import('@/references/NewReferencePage')),
  '/references/review-queue': lazyPage(() => import('@/references/ReferenceReviewQueuePage')),
  '/references/country-pack': lazyPage(() => import('@/references/CountryPackPage')),
  '/references/country-sources': lazyPage(() => import('@/references/CountrySourcesPage')),
  '/references/:referenceId': lazyPage(() => import('@/references/ReferenceDetailPage')),
  '/settings/ai-provider': lazyPage(() => import('@/integrations/AIProviderSettingsPage')),
  '/method-statements': lazyPage(() => import('@/planning/MethodStatementListPage')),
  '/method-statements/:methodStatementId': lazyPage(() => import('@/planning/MethodStatementDetailPage')),
  '/risk-assessments': lazyPage(() => import('@/planning/RiskAssessmentsPage')),
  '/risk-assessments/new/:methodStatementId': lazyPage(() => import('@/planning/NewRiskAssessmentPage')),
  '/risk-assessments/library': lazyPage(() => import('@/planning/PastAssessmentsLibraryPage')),
  '/risk-assessments/:riskAssessmentId/document': lazyPage(
    () => import('@/planning/RiskAssessmentDocumentPage'),
  ),
  '/risk-assessments/:riskAssessmentId': lazyPage(() => import('@/planning/RiskAssessmentDetailPage')),
  '/help': lazyPage(() => import('@/assistant/HelpPage')),
}

export const BUILT_PATHS: ReadonlySet<string> = new Set(Object.keys(SIGNED_IN_PAGES))
