// What the library's records may say, in the order in which screens offer it.

export const REFERENCE_TYPES = [
  'LAW',
  'MINISTERIAL_DECISION',
  'OFFICIAL_GUIDANCE',
  'INTERNATIONAL_STANDARD',
  'CLIENT_REQUIREMENT',
  'PROJECT_REQUIREMENT',
  'COMPANY_POLICY',
  'COMPANY_PROCEDURE',
  'COMPANY_RECOMMENDATION',
  'APPROVED_BEST_PRACTICE',
  'OTHER',
] as const

/**
 * Offering a new status starts here: `ReferenceStatus` below is read off this array, so the type
 * follows by itself.
 */
export const REFERENCE_STATUSES = [
  'DRAFT',
  'UNDER_REVIEW',
  'APPROVED_ACTIVE',
  'REJECTED',
  'SUPERSEDED',
  'EXPIRED',
  'ARCHIVED',
] as const

export const BINDING_LEVELS = ['BINDING', 'GUIDANCE', 'RECOMMENDATION'] as const

export const COUNTRY_SOURCE_TYPES = [
  'GOVERNMENT_PORTAL',
  'MINISTRY_DOCUMENT',
  'INTERNATIONAL_STANDARD_BODY',
  'THIRD_PARTY_MIRROR',
  'OTHER',
] as const

/**
 * These unions take the members of the arrays above, which works only because `as const` keeps the
 * literal codes; without it each type would widen to `string`.
 */
export type ReferenceType = (typeof REFERENCE_TYPES)[number]
export type ReferenceStatus = (typeof REFERENCE_STATUSES)[number]
export type BindingLevel = (typeof BINDING_LEVELS)[number]
export type CountrySourceType = (typeof COUNTRY_SOURCE_TYPES)[number]
/**
 * No array of these exists here, so a new state is added to the union itself.
 */
export type ExtractionStatus = 'NOT_ATTEMPTED' | 'PROCESSING' | 'SUCCEEDED' | 'FAILED' | 'REQUIRES_OCR'
