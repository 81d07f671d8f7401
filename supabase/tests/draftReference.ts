/** What a new reference is made of. */
export const DRAFT = {
  p_reference_type: 'COMPANY_POLICY',
  p_title: 'Work at height',
  p_issuing_organization: 'Nile Gate Construction',
  p_country_code: 'EG',
  p_activity_key: null,
  p_jurisdiction: null,
  p_version: null,
  p_effective_date: '2026-01-31',
  p_expiry_date: null,
  p_source_file_url: null,
  p_applicability: null,
  p_binding_level: 'BINDING',
  p_organization_scoped: true,
}
