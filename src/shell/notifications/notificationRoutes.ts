import type { AppNotification } from './notificationService'

interface Target {
  page: string
  /** What stands between the page's path and the record's id; without it the page opens as it is. */
  record?: '/' | '?focus='
}

/** By what a notification concerns, the page that shows it. */
const NOTIFICATION_ROUTES = new Map<string | null, Target>(
  Object.entries({
    safety_equipment: { page: '/assets', record: '/' },
    safety_equipment_certificates: { page: '/assets' },
    safety_equipment_inspections: { page: '/assets' },
    safety_workers: { page: '/workers', record: '?focus=' },
    safety_contractors: { page: '/contractors', record: '?focus=' },
    safety_emergency_plans: { page: '/emergency-preparedness' },
    safety_moc: { page: '/moc', record: '?focus=' },
    safety_incidents: { page: '/incidents' },
    safety_emergency_reports: { page: '/emergency' },
    safety_corrective_actions: { page: '/corrective-actions' },
    safety_tasks: { page: '/tasks', record: '/' },
    METHOD_STATEMENT: { page: '/method-statements', record: '/' },
    RISK_ASSESSMENT: { page: '/risk-assessments', record: '/' },
    data_subject_requests: { page: '/privacy' },
    safety_permits: { page: '/permits', record: '?focus=' },
    safety_worker_reports: { page: '/worker-reports', record: '?focus=' },
    safety_critical_controls: { page: '/critical-controls', record: '?focus=' },
    security_incidents: { page: '/settings/compliance' },
    safety_releases: { page: '/about' },
    safety_policy_rules: { page: '/policies' },
    safety_requirements: { page: '/references', record: '/' },
    safety_observations: { page: '/observations', record: '?focus=' },
  } satisfies Record<string, Target>),
)

export function routeForNotification({
  relatedEntityType,
  relatedEntityId,
}: Pick<AppNotification, 'relatedEntityType' | 'relatedEntityId'>): string {
  const target = NOTIFICATION_ROUTES.get(relatedEntityType)
  if (!target) return '/dashboard'
  return target.record && relatedEntityId ? target.page + target.record + relatedEntityId : target.page
}
