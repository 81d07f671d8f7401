import type { CorrectiveAction } from '@/registers/correctiveActionService'

/** The page of what raised an action; none for what has no page of its own. */
export function sourceLink({ sourceType, sourceId }: CorrectiveAction, assetId?: string) {
  switch (sourceType) {
    case 'FINDING':
      return assetId && `/assets/${assetId}`
    case 'INCIDENT':
      return sourceId && `/incidents?focus=${sourceId}`
    case 'DRILL':
      return '/emergency-preparedness'
    case 'MOC':
      return sourceId && `/moc?focus=${sourceId}`
    case 'WORKER_REPORT':
      return sourceId && `/worker-reports?focus=${sourceId}`
    case 'ASSURANCE':
      return '/assurance'
    default:
      return null
  }
}
