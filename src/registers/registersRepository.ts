import { backendService, listOf, nothing } from '@/core/backendService'
import { sendOnce } from '@/core/sendOnce'
import { storeEvidenceFile } from '@/core/storeEvidenceFile'
import type { ServiceResult } from '@/core/serviceResult'
import type { Contractor, ContractorProfile } from './contractorRecords'
import type { Chemical, EmergencyRegister } from './siteRecords'

export const CLIENT_TYPES = ['COMPANY', 'GOVERNMENT', 'INDIVIDUAL', 'OTHER'] as const

export interface Client {
  id: string
  name: string
  clientType: (typeof CLIENT_TYPES)[number]
  contactName: string | null
  phone: string | null
  email: string | null
  address: string | null
  taxNumber: string | null
  notes: string | null
  status: 'ACTIVE' | 'INACTIVE'
  projects: { id: string; code: string | null; name: string }[]
  sites: { name: string }[]
}

interface NewContractorDocument {
  organizationId: string
  contractorId: string
  fields: Record<string, string | null>
  file: File | null
}

interface SavedFile {
  organizationId: string
  /** A new record has none yet. */
  id: string | null
  fields: Fields
  file: File | null
  /** Told as soon as the record exists: when its file is refused, the next attempt must not add another. */
  onRecord: (id: string) => void
}

type Fields = Record<string, unknown>

/** A file gets a name that no other has, and that needs no quotes wherever it is written. */
const pathOf = (organizationId: string, kind: string, recordId: string, file: File, id: string) =>
  [organizationId, kind, recordId, `${id}-${file.name.replace(/[^\w.-]+/g, '_')}`].join('/')

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

/** The organisation's plain registers. */
class RegistersRepository {
  listClients() {
    return backend.call('list_norva_site_safety_clients', {}, { gives: listOf<Client> })
  }

  /** Changes only the given fields; without an id it adds a client. */
  saveClient(id: string | null, fields: Fields) {
    return backend.callOnce('save_norva_site_safety_client', { p_id: id, p_fields: fields })
  }

  listContractors() {
    return backend.call('list_norva_site_safety_contractors', {}, { gives: listOf<Contractor> })
  }

  /** Changes only the given fields; without an id it adds a contractor. */
  saveContractor(id: string | null, fields: Fields) {
    return backend.callOnce('save_norva_site_safety_contractor', { p_id: id, p_fields: fields })
  }

  addContractorDocument(document: NewContractorDocument) {
    const { organizationId, contractorId, fields, file } = document
    return sendOnce('contractor document', document, (id) => {
      const record = (path: string | null) =>
        backend.act('add_norva_site_safety_contractor_document', {
          p_contractor_id: contractorId,
          p_fields: { ...fields, clientCaptureId: id },
          p_file_path: path,
        })
      if (!file) return record(null)
      const path = pathOf(organizationId, 'CONTRACTOR', contractorId, file, id)
      return storeEvidenceFile(path, file, () => record(path))
    })
  }

  listEmergency() {
    return backend.call(
      'list_norva_site_safety_emergency',
      {},
      {
        gives: (answer: EmergencyRegister | null) => answer ?? { plans: [], drills: [] },
      },
    )
  }

  /** Changes only the given fields; without an id it adds a plan. */
  savePlan(plan: SavedFile) {
    return this.saveWithFile('EMERGENCY_PLAN', plan, (id, fields, path) =>
      backend.callOnce(
        'save_norva_site_safety_emergency_plan',
        { p_id: id, p_fields: fields, p_file_path: path },
        { gives: ({ planId }: { planId: string }) => planId },
      ),
    )
  }

  recordDrill(fields: Fields) {
    return backend.callOnce('record_norva_site_safety_drill', { p_fields: fields })
  }

  addDrillAction(drillId: string, title: string, dueDate: string | null) {
    return backend.callOnce(
      'create_norva_site_safety_corrective_action',
      { p_source_type: 'DRILL', p_source_id: drillId, p_title: title, p_due_date: dueDate },
      { gives: nothing },
    )
  }

  listChemicals() {
    return backend.call('list_norva_site_safety_chemicals', {}, { gives: listOf<Chemical> })
  }

  /** Changes only the given fields; without an id it adds a chemical. */
  saveChemical(chemical: SavedFile) {
    return this.saveWithFile('CHEMICAL', chemical, (id, fields, path) =>
      backend.callOnce(
        'save_norva_site_safety_chemical',
        { p_id: id, p_fields: fields, p_sds_path: path },
        { gives: ({ chemicalId }: { chemicalId: string }) => chemicalId },
      ),
    )
  }

  /** Changes the given fields; its data sheet stays. */
  changeChemical(id: string, fields: Fields) {
    return backend.callOnce('save_norva_site_safety_chemical', {
      p_id: id,
      p_fields: fields,
      p_sds_path: null,
    })
  }

  changePlan(id: string, fields: Fields) {
    return backend.callOnce('save_norva_site_safety_emergency_plan', {
      p_id: id,
      p_fields: fields,
      p_file_path: null,
    })
  }

  /** A file lies in its record's folder, so the record is saved first, and again with the file. */
  private async saveWithFile(
    kind: string,
    { organizationId, id, fields, file, onRecord }: SavedFile,
    save: (id: string | null, fields: Fields, path: string | null) => Promise<ServiceResult<string>>,
  ) {
    const saved = await save(id, fields, null)
    if (!saved.success) return saved
    onRecord(saved.data)
    if (!file) return saved
    const path = pathOf(organizationId, kind, saved.data, file, crypto.randomUUID())
    return storeEvidenceFile(path, file, () => save(saved.data, {}, path))
  }

  getContractorProfile(contractorId: string) {
    return backend.call<ContractorProfile>('get_norva_site_safety_contractor_profile', {
      p_contractor_id: contractorId,
    })
  }
}

export const registersRepository = new RegistersRepository()
