import { codeText } from '@/core/codeText'
import type { CompetencyRequirement } from '../workerRecords'

/** What a credential must be for this requirement: "Licence + Lifting Operations". */
export const criteriaOf = ({ credentialKind, activityKey, nameMatch }: CompetencyRequirement) =>
  [
    credentialKind && codeText('workforce', 'cred.kinds', credentialKind),
    activityKey && codeText('policies', 'activity', activityKey),
    nameMatch && `"${nameMatch}"`,
  ]
    .filter(Boolean)
    .join(' + ')
