import type { ServiceResult } from './serviceResult'
import { storeEvidenceFile } from './storeEvidenceFile'

/** Stores a signature that was drawn for a record, then has the backend place it there. `id` names it, for `sendOnce`. */
export const storeSignature = <T>(
  organizationId: string,
  folder: 'PERMIT_SIGN' | 'PERMIT_ACK' | 'PPE_ISSUE' | 'SHIFT_INSPECTION',
  recordId: string,
  drawing: Blob,
  place: (path: string) => Promise<ServiceResult<T>>,
  id: string = crypto.randomUUID(),
) => {
  const path = [organizationId, folder, recordId, `${id}-signature.png`].join('/')
  return storeEvidenceFile(path, drawing, () => place(path))
}
