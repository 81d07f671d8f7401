import type { ServiceResult } from '@/core/serviceResult'
import { storeEvidenceFile } from '@/core/storeEvidenceFile'

/** Stores a signature that was drawn for a permit, then has the backend place it there. */
export const storeSignature = <T>(
  organizationId: string,
  folder: 'PERMIT_SIGN' | 'PERMIT_ACK',
  permitId: string,
  drawing: Blob,
  place: (path: string) => Promise<ServiceResult<T>>,
) => {
  const path = [organizationId, folder, permitId, `${crypto.randomUUID()}-signature.png`].join('/')
  return storeEvidenceFile(path, drawing, () => place(path))
}
