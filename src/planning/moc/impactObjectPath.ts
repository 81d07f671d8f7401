import type { MocImpact } from '../mocRepository'

const PATHS = {
  PERMIT: '/permits?focus=',
  SIMOPS: '/permits?focus=',
  CRITICAL_CONTROL: '/critical-controls?focus=',
  WORKER_COMPETENCY: '/workers?focus=',
  CONTRACTOR: '/contractors?focus=',
  METHOD_STATEMENT: '/method-statements/',
  RISK_ASSESSMENT: '/risk-assessments/',
}

/** Where a record that a change touches is seen. A control that is touched on one permit is seen there. */
export const impactObjectPath = ({
  objectType,
  objectId,
  contextPermitId,
}: Pick<MocImpact, 'objectType' | 'objectId' | 'contextPermitId'>) => {
  if (objectType === 'ISOLATION_PLAN') return '/permits?view=REGISTER'
  return contextPermitId ? PATHS.PERMIT + contextPermitId : PATHS[objectType] + objectId
}
