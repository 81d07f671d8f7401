import i18next from 'i18next'
import { now } from '@/core/clock'
import { formatMoment } from '@/core/formatMoment'
import type { AssetRecord } from '../assetRecords'

/** Whose paper it is. */
export interface Issuer {
  name: string
  logo: string | null
}

/** What stands at the head of every paper about an asset. */
export const headOf = ({ name, assetCode }: AssetRecord, issuer: Issuer) => ({
  notes: [formatMoment(new Date(now()).toISOString(), i18next.language)],
  number: assetCode,
  subject: name,
  organization: issuer.name,
  organizationLogo: issuer.logo,
})

/** Of the asset's code, or of its name when it has none. */
export const baseNameOf = ({ assetCode, name }: Pick<AssetRecord, 'assetCode' | 'name'>) =>
  (assetCode || name).replace(/[^\w-]+/g, '_')

export const todayInUtc = () => new Date(now()).toISOString().slice(0, 10)
