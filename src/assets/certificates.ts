import { now } from '@/core/clock'
import { localDay } from '@/core/localMoment'
import { wordsOf } from '@/core/words'
import type { AssetCertificate } from './assetRecords'

/** The date so many days from now, where the reader is. */
export function inDays(days: number) {
  const day = new Date(now())
  day.setDate(day.getDate() + days)
  return localDay(day)
}

export const isExpired = ({ expiresAt }: Pick<AssetCertificate, 'expiresAt'>) =>
  expiresAt !== null && expiresAt < inDays(0)

interface Dated extends Pick<AssetCertificate, 'certificateType' | 'issuedAt' | 'expiresAt' | 'createdAt'> {
  /** Where those of several assets are together. */
  equipmentId?: string
}

/** When it was issued, as far as anybody knows. An old paper that somebody files later is older than any other. */
function issueDate({ issuedAt, expiresAt, createdAt }: Dated) {
  const filed = createdAt.slice(0, 10)
  return issuedAt ?? (expiresAt !== null && expiresAt < filed ? '' : filed)
}

function isNewer(one: Dated, other: Dated) {
  const [issued, before] = [issueDate(one), issueDate(other)]
  return issued === before ? one.createdAt > other.createdAt : issued > before
}

/**
 * Those that count: of each kind the one that was issued last. The end of the others means nothing any more. The backend
 * judges in the same way which ones an asset's status depends on.
 */
export function currentCertificates<Certificate extends Dated>(
  all: readonly Certificate[],
): ReadonlySet<Certificate> {
  const newest = new Map<string, Certificate>()
  for (const certificate of all) {
    const kind = `${certificate.equipmentId} ${wordsOf(certificate.certificateType)}`
    const known = newest.get(kind)
    if (!known || isNewer(certificate, known)) newest.set(kind, certificate)
  }
  return new Set(newest.values())
}
