/*
 * Reads the organization from the backend and stores its logo. A database row is fetched with its
 * settings nested inside, then flattened into the camel-case shape that callers get, wrapped in a
 * service result. The read and the logo change share one backend wrapper, which supplies the
 * message for an unavailable service.
 */
import { backendService } from '@/core/backendService'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { storePublicPicture } from '@/core/storePublicPicture'

export interface Organization {
  id: string
  organizationCode: string
  name: string
  status: string
  logoUrl: string | null
  countryCode: string
}

interface SettingsRow {
  country_code: string | null
}

interface OrganizationRow {
  id: string
  organization_code: string
  name: string
  status: string
  logo_url: string | null
  /**
   * The nested settings may come as one object, as a list or as null; toOrganization copes with
   * each.
   */
  organization_settings: SettingsRow | SettingsRow[] | null
}

const COLUMNS = 'id, organization_code, name, status, logo_url, organization_settings(country_code)'

/**
 * Wrapping and flattening turns an object or a list into a list whose first entry is the settings
 * row. With null, an empty list or an empty code the country falls back to 'EG'.
 */
const toOrganization = (row: OrganizationRow): Organization => ({
  id: row.id,
  organizationCode: row.organization_code,
  name: row.name,
  status: row.status,
  logoUrl: row.logo_url ?? null,
  countryCode: [row.organization_settings].flat()[0]?.country_code || 'EG',
})

const backend = backendService({ unavailable: 'Organization service unavailable.' })

class OrganizationService {
  /** The signed-in person's own: the backend shows no other. */
  async getCurrentOrganization(): Promise<ServiceResult<Organization>> {
    // maybeSingle gives null for no row instead of an error, so a missing organization is told
    // apart from a failed request below.
    const found = await backend.ask<OrganizationRow | null>((client) =>
      client.from('organizations').select(COLUMNS).maybeSingle<OrganizationRow>(),
    )
    if (!found.success) return found
    return found.data ? ok(toOrganization(found.data)) : fail('Organization not found.')
  }

  uploadLogo(organizationId: string, file: File) {
    return storePublicPicture(backend, {
      file,
      bucket: 'organization-logos',
      name: `organizations/${organizationId}/logo`,
      // The id above only makes up the picture's name; this call passes on nothing but the
      // address.
      show: (address) =>
        backend.call(
          'set_norva_site_safety_organization_logo',
          { p_logo_url: address },
          { refused: 'Unable to set the organization logo.' },
        ),
    })
  }
}

export const organizationService = new OrganizationService()
