import { now } from '@/core/clock'
import type { AssetCertificate } from './assetRecords'

/** The day as it is where the reader is. */
export const today = () => new Date(now()).toLocaleDateString('en-CA')

export const isExpired = ({ expiresAt }: Pick<AssetCertificate, 'expiresAt'>) =>
  expiresAt !== null && expiresAt < today()

type Dated = Pick<AssetCertificate, 'id' | 'certificateType' | 'issuedAt' | 'createdAt'>

const isNewer = (one: Dated, other: Dated) => {
  const [issued, before] = [one, other].map(({ issuedAt, createdAt }) => issuedAt ?? createdAt.slice(0, 10))
  return issued === before ? one.createdAt > other.createdAt : issued! > before!
}

/**
 * Whether another certificate of the same kind took its place, so that its end means nothing any more. The backend
 * judges in the same way which ones an asset's status depends on. `all` are those of the same asset.
 */
export const isRenewed = (certificate: Dated, all: readonly Dated[]) =>
  all.some(
    (other) =>
      other.certificateType.toLowerCase() === certificate.certificateType.toLowerCase() &&
      isNewer(other, certificate),
  )
