import type { ServiceResult } from './serviceResult'
import { storeEvidenceFile } from './storeEvidenceFile'

/** What somebody signs with: a drawing, or the signature that they have registered. */
export type Signature = Blob | 'REGISTERED'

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

/** Signs a record: with a drawing, whose path `place` is given, or without one, with the registered signature. */
export const signRecord = <T>(
  organizationId: string,
  folder: Parameters<typeof storeSignature>[1],
  recordId: string,
  signature: Signature,
  place: (path: string | null) => Promise<ServiceResult<T>>,
  id?: string,
) =>
  signature === 'REGISTERED'
    ? place(null)
    : storeSignature(organizationId, folder, recordId, signature, place, id)
