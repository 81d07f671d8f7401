import i18next from 'i18next'
import { backendService, listOf } from '@/core/backendService'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { textIn } from '@/core/translations'
import type {
  AssetCertificate,
  AssetDetails,
  AssetFamily,
  AssetFinding,
  AssetKpis,
  AssetListItem,
  AssetRecord,
  AssetStatus,
  AssetType,
  DueChecklists,
  InspectionFrequency,
  InspectionItemResult,
  InspectionRecord,
  InspectionSchedule,
  InspectionTemplate,
  InspectionTemplateItem,
  LifecycleStatus,
} from './assetRecords'

export type * from './assetRecords'

const backend = backendService({
  unavailable: 'Service unavailable.',
  refused: 'The request was not completed.',
})

export const ASSET_NOT_FOUND = 'Asset not found.'

type SnakeCase<Name> = Name extends `${infer Letter}${infer Rest}`
  ? `${Letter extends Lowercase<Letter> ? Letter : `_${Lowercase<Letter>}`}${SnakeCase<Rest>}`
  : Name

/** A record as SQL names its columns. */
type RowOf<Item> = { [Name in keyof Item as SnakeCase<Name>]: Item[Name] }

/** A row whose columns are named as the application names them. */
const inCamelCase = <Item>(row: RowOf<Item>) =>
  Object.fromEntries(
    Object.entries(row).map(([name, value]) => [
      name.replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase()),
      value,
    ]),
  ) as Item

const IN_BOTH_LANGUAGES = 'id, organizationId:organization_id, code, name, nameAr:name_ar'

interface ScheduleRow extends Omit<InspectionSchedule, 'scope'> {
  id: string
  organizationId: string | null
  equipmentId: string | null
  assetTypeId: string | null
}

interface FindingRow extends AssetFinding {
  item: { name: string; nameAr: string | null } | null
}

/** In the interface language of the moment. A checklist's item says how it should be. It needs the texts of `assets`. */
export const describeFinding = ({ item, description }: FindingRow) =>
  item
    ? `${i18next.t('assets:result.FAIL')}: ${textIn(i18next.language, item.name, item.nameAr)}`
    : description

/** What somebody answers for, owns or has to look at: machines, tools and devices, and what is known of each. */
class AssetService {
  listFamilies() {
    return backend.list<AssetFamily>((client) =>
      client.from('safety_asset_families').select(IN_BOTH_LANGUAGES).eq('is_active', true).order('name'),
    )
  }

  listTypes() {
    return backend.list<AssetType>((client) =>
      client
        .from('safety_asset_types')
        .select(`${IN_BOTH_LANGUAGES}, familyId:family_id`)
        .eq('is_active', true)
        .order('name'),
    )
  }

  createFamily(code: string, name: string, nameAr: string) {
    return backend.call<{ familyId: string }>('create_norva_site_safety_asset_family', {
      p_code: code,
      p_name: name,
      p_name_ar: nameAr || null,
    })
  }

  createType(familyId: string, code: string, name: string, nameAr: string) {
    return backend.call<{ assetTypeId: string }>('create_norva_site_safety_asset_type', {
      p_family_id: familyId,
      p_code: code,
      p_name: name,
      p_name_ar: nameAr || null,
    })
  }

  listAssets() {
    return backend.call<RowOf<AssetListItem>[] | null, AssetListItem[]>(
      'list_norva_site_safety_assets',
      {},
      { gives: (rows) => listOf(rows).map(inCamelCase<AssetListItem>) },
    )
  }

  getKpis() {
    return backend.call<AssetKpis>('get_norva_site_safety_asset_kpis')
  }

  async getAsset(id: string): Promise<ServiceResult<AssetRecord>> {
    const found = await backend.ask<AssetRecord | null>((client) =>
      client
        .from('safety_equipment')
        .select(
          `id, name, assetCode:asset_code, serialNumber:serial_number, typeId:asset_type_id, manufacturer, model,
           departmentArea:department_area, ownerContractor:owner_contractor, installationDate:installation_date,
           responsibleUserId:responsible_user_id, lifecycleStatus:lifecycle_status, notes, createdAt:created_at`,
        )
        .eq('id', id)
        .maybeSingle(),
    )
    if (!found.success) return found
    return found.data ? ok(found.data) : fail(ASSET_NOT_FOUND)
  }

  getAssetStatus(id: string) {
    return backend.call<AssetStatus>('norva_site_safety_asset_status', { p_equipment_id: id })
  }

  /** Of the details, only what was filled in is sent. */
  createAsset(typeId: string, name: string, details: Record<string, string>) {
    return backend.callOnce<{ equipmentId: string }>('create_norva_site_safety_asset', {
      p_asset_type_id: typeId,
      p_name: name,
      p_details: Object.fromEntries(Object.entries(details).filter(([, value]) => value !== '')),
    })
  }

  /** `seen` is the status that the page shows. */
  setLifecycleStatus(id: string, status: LifecycleStatus, reason: string, seen: LifecycleStatus) {
    return backend.act('set_norva_site_safety_asset_lifecycle_status', {
      p_equipment_id: id,
      p_status: status,
      p_reason: reason || null,
      p_seen: seen,
    })
  }

  /** The asset's own schedule, or its type's: the organisation's before the built-in one. */
  async getSchedule(id: string, typeId: string): Promise<ServiceResult<InspectionSchedule | null>> {
    const schedules = await backend.list<ScheduleRow>((client) =>
      client
        .from('safety_inspection_schedules')
        .select(`id, organizationId:organization_id, equipmentId:equipment_id, assetTypeId:asset_type_id, frequency,
       customIntervalDays:custom_interval_days`)
        .or(`equipment_id.eq.${id},asset_type_id.eq.${typeId}`),
    )
    if (!schedules.success) return schedules
    const own = schedules.data.find(({ equipmentId }) => equipmentId === id)
    const ofType = schedules.data.toSorted((one) => (one.organizationId ? -1 : 1))[0]
    const found = own ?? ofType
    return ok(found ? { ...found, scope: own ? 'ASSET' : 'TYPE' } : null)
  }

  setSchedule(id: string, frequency: InspectionFrequency, customIntervalDays: number | null) {
    return backend.act('set_norva_site_safety_inspection_schedule', {
      p_frequency: frequency,
      p_equipment_id: id,
      p_custom_interval_days: customIntervalDays,
    })
  }

  /** Soonest expiry first. */
  listCertificates(id: string) {
    return backend.list<AssetCertificate>((client) =>
      client
        .from('safety_equipment_certificates')
        .select(`id, certificateType:certificate_type, certificateNumber:certificate_number, issuedBy:issued_by,
       issuedAt:issued_at, expiresAt:expires_at, isAssetUseBlocking:is_asset_use_blocking, createdBy:created_by,
       createdAt:created_at`)
        .eq('equipment_id', id)
        .order('expires_at'),
    )
  }

  addCertificate(
    id: string,
    {
      hasExpiry,
      ...certificate
    }: Omit<AssetCertificate, 'id' | 'createdBy' | 'createdAt'> & { hasExpiry: boolean },
  ) {
    return backend.callOnce<{ assetStatus: AssetStatus }>('add_norva_site_safety_asset_certificate', {
      p_equipment_id: id,
      p_certificate_type: certificate.certificateType,
      p_certificate_number: certificate.certificateNumber || null,
      p_issued_by: certificate.issuedBy || null,
      p_issued_at: certificate.issuedAt || null,
      p_has_expiry: hasExpiry,
      p_expires_at: hasExpiry ? certificate.expiresAt || null : null,
      p_is_asset_use_blocking: certificate.isAssetUseBlocking,
    })
  }

  updateCertificateExpiry(certificateId: string, expiresAt: string, reason: string) {
    return backend.act('update_norva_site_safety_certificate_expiry', {
      p_certificate_id: certificateId,
      p_expires_at: expiresAt,
      p_reason: reason,
    })
  }

  /** Newest first. */
  listTemplates(typeId?: string) {
    return backend.list<InspectionTemplate>((client) =>
      client
        .from('safety_inspection_templates')
        .select(`id, organizationId:organization_id, assetTypeId:asset_type_id, name, nameAr:name_ar, version, status,
       sourceNote:source_note, createdAt:created_at`)
        .match(typeId ? { asset_type_id: typeId } : {})
        .order('created_at', { ascending: false })
        .order('name'),
    )
  }

  /** By which an asset of this type is inspected now: the organisation's own checklist before the built-in one. */
  async getActiveTemplate(typeId: string): Promise<ServiceResult<InspectionTemplate | null>> {
    const templates = await this.listTemplates(typeId)
    if (!templates.success) return templates
    const active = templates.data.filter(({ status }) => status === 'ACTIVE')
    return ok(active.find(({ organizationId }) => organizationId) ?? active[0] ?? null)
  }

  /** The active template with its items; without one there are none. */
  async getActiveChecklist(typeId: string) {
    const template = await this.getActiveTemplate(typeId)
    if (!template.success) return template
    const items = template.data ? await this.getTemplateItems(template.data.id) : ok([])
    return items.success ? ok({ template: template.data, items: items.data }) : items
  }

  getTemplateItems(templateId: string) {
    return backend.list<InspectionTemplateItem>((client) =>
      client
        .from('safety_inspection_template_items')
        .select(`id, position, name, nameAr:name_ar, description, answerType:answer_type, isRequired:is_required, impact,
       evidenceRequired:evidence_required, certificateRequired:certificate_required`)
        .eq('template_id', templateId)
        .order('position'),
    )
  }

  /** What the caller is likely to inspect next, with the checklists for it. */
  getDueChecklists() {
    return backend.call<DueChecklists>('get_norva_site_safety_due_checklists')
  }

  /** Newest first. */
  listInspections(id: string) {
    return backend.list<InspectionRecord>((client) =>
      client
        .from('safety_equipment_inspections')
        .select(`id, templateId:template_id, result, notes, inspectedAt:inspected_at, inspectedBy:inspected_by,
       nextDueAt:next_due_at, performedByUserId:performed_by_user_id, performedByName:performed_by_name,
       performedByCompany:performed_by_company, performedByQualification:performed_by_qualification,
       performedByJobTitle:performed_by_job_title, signaturePath:signature_path, createdAt:created_at`)
        .eq('equipment_id', id)
        .order('inspected_at', { ascending: false }),
    )
  }

  getInspectionResults(inspectionId: string) {
    return backend.list<InspectionItemResult & { id: string }>((client) =>
      client
        .from('safety_inspection_item_results')
        .select(`id, templateItemId:template_item_id, outcome, numericValue:numeric_value, textValue:text_value,
       dateValue:date_value, notes`)
        .eq('inspection_id', inspectionId),
    )
  }

  /** Newest first; of one asset, or of all. */
  async listFindings(id?: string): Promise<ServiceResult<FindingRow[]>> {
    const findings = await backend.list<FindingRow>((client) =>
      client
        .from('safety_findings')
        .select(`id, equipmentId:equipment_id, inspectionId:inspection_id, severity, impact, description, notes,
       responsibleUserId:responsible_user_id, dueDate:due_date, status, closureNote:closure_note, closedBy:closed_by,
       closedAt:closed_at, createdAt:created_at, defectCategory:defect_category,
       item:safety_inspection_template_items(name, nameAr:name_ar)`)
        .match(id ? { equipment_id: id } : {})
        .order('created_at', { ascending: false }),
    )
    if (!findings.success) return findings
    return ok(findings.data.map((finding) => ({ ...finding, description: describeFinding(finding) })))
  }

  closeFinding(findingId: string, closureNote: string) {
    return backend.act('close_norva_site_safety_finding', {
      p_finding_id: findingId,
      p_closure_note: closureNote,
    })
  }

  getDetails(id: string) {
    return backend.call<AssetDetails>('get_norva_site_safety_asset_details', { p_equipment_id: id })
  }

  /** Changes only the given fields. */
  setDetails(id: string, fields: Partial<Record<keyof (AssetDetails & AssetRecord), string | null>>) {
    return backend.act('set_norva_site_safety_asset_details', { p_equipment_id: id, p_fields: fields })
  }
}

export const assetService = new AssetService()
