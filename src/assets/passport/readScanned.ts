/*
 * Turns a scanned token into a worker's id or an asset's document package, asking the QR service
 * first and the papers service second.
 */
import { ok, type ServiceResult, UNANSWERED } from '@/core/serviceResult'
import { assetPapersService } from '../assetPapersService'
import type { AssetDocumentPackage } from '../assetRecords'
import { qrCodeService } from '../qrCodes'

/** What was scanned: a worker's card, or the label of an asset. */
export interface Scanned {
  workerId?: string
  passport?: AssetDocumentPackage
}

export async function readScanned(token: string): Promise<ServiceResult<Scanned>> {
  const resolved = await qrCodeService.resolve(token)
  if (resolved.data?.entityType === 'WORKER') return ok({ workerId: resolved.data.entityId })
  // Other failures fall through on purpose of the order here: the token is still tried for asset
  // papers.
  if (resolved.code === UNANSWERED) return resolved
  const passport = await assetPapersService.getDocumentPackage(token)
  return passport.success ? ok({ passport: passport.data }) : passport
}
