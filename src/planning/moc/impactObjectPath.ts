import { recordPage } from '@/core/recordPages'
import type { MocImpact } from '../mocRepository'

/** Where a record that a change touches is seen. A control that is touched on one permit is seen there. */
export const impactObjectPath = ({
  objectType,
  objectId,
  contextPermitId,
}: Pick<MocImpact, 'objectType' | 'objectId' | 'contextPermitId'>) => {
  if (objectType === 'ISOLATION_PLAN') return '/permits?view=REGISTER'
  return (contextPermitId ? recordPage('PERMIT', contextPermitId) : recordPage(objectType, objectId))!
}
