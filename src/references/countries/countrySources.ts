/*
 * Reads and writes the registry of country sources and counts what the library holds for a
 * country. Lists go through library.list or library.ask with a query, and the one write goes
 * through library.act with a database function. Callers receive results with a success flag, and
 * getCountryPackSummary passes a failed one on instead of throwing.
 */
import { ok } from '@/core/serviceResult'
import { library } from '../library/backend'
import type {
  CountryPackSummary,
  CountryProfile,
  CountrySource,
  NewCountrySourceInput,
} from '../library/records'

/**
 * Each "name:column" pair renames a database column in the answer, so country_code arrives as
 * countryCode. The names must match the fields of CountrySource, because the type argument of list
 * does not check this string.
 */
const COLUMNS = `id, countryCode:country_code, authority, sourceName:source_name, sourceUrl:source_url,
  sourceType:source_type, jurisdiction, isActive:is_active, retrievalStatus:retrieval_status,
  lastCheckedAt:last_checked_at, lastRetrievedAt:last_retrieved_at, notes, notesAr:notes_ar,
  authorityAr:authority_ar, createdAt:created_at`

/** Newest first, of one country or of all. */
export const listCountrySources = (countryCode?: string) =>
  library.list<CountrySource>((client) =>
    client
      .from('safety_country_source_registry')
      .select(COLUMNS)
      .match(countryCode ? { country_code: countryCode } : {})
      .order('created_at', { ascending: false }),
  )

/**
 * Optional texts that are empty or absent are sent as null, so an international source is stored
 * without a country rather than with an empty code. The required ones are sent as given;
 * SourceForm has trimmed and checked them before.
 */
export const createCountrySource = (source: NewCountrySourceInput) =>
  library.act(
    'create_norva_site_safety_country_source',
    {
      p_country_code: source.countryCode || null,
      p_authority: source.authority,
      p_source_name: source.sourceName,
      p_source_url: source.sourceUrl,
      p_source_type: source.sourceType,
      p_jurisdiction: source.jurisdiction || null,
      p_notes: source.notes || null,
    },
    { unconfirmed: 'Unable to add this source.' },
  )

/**
 * The order here is by the stored name. countryOptions sorts again for the selects, by the name in
 * the reader's language.
 */
export const listCountries = () =>
  library.ask<CountryProfile[]>((client) =>
    client.from('safety_country_profiles').select('countryCode:country_code, name').order('name'),
  )

/** How many references and sources of a country there are, global and the organisation's own. */
export async function getCountryPackSummary(countryCode: string) {
  // The two queries are independent and run side by side. They fetch only the columns that
  // counting needs.
  const [references, sources] = await Promise.all([
    library.list<{ id: string; status: string }>((client) =>
      client.from('safety_requirements').select('id, status').eq('country_code', countryCode),
    ),
    library.list<{ id: string }>((client) =>
      client.from('safety_country_source_registry').select('id').eq('country_code', countryCode),
    ),
  ])
  // A failure is returned as it came, so no partial count passes for a full one. If both fail, the
  // caller sees that of the references.
  if (!references.success) return references
  if (!sources.success) return sources
  const referenceCountsByStatus: CountryPackSummary['referenceCountsByStatus'] = {}
  for (const { status } of references.data) {
    // A status gets its key when it first occurs: the statuses A, A, B give { A: 2, B: 1 }. One
    // that never occurs stays absent, and CountrySummary shows it as 0.
    referenceCountsByStatus[status] = (referenceCountsByStatus[status] ?? 0) + 1
  }
  return ok<CountryPackSummary>({ referenceCountsByStatus, sourceCount: sources.data.length })
}
