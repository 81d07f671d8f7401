import { backendService, listOf, nothing } from '@/core/backendService'
import { storeEvidenceFile } from '@/core/storeEvidenceFile'
import { storedFileName } from '@/core/storedFileName'
import type { Contractor, ContractorProfile } from './contractorRecords'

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

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

/** The organisation's plain registers. */
class RegistersRepository {
  listClients() {
    return backend.call('list_norva_site_safety_clients', {}, { gives: listOf<Client> })
  }

  /** Changes only the given fields; without an id it adds a client. */
  saveClient(id: string | null, fields: Partial<Record<keyof Client, string>>) {
    return backend.call('save_norva_site_safety_client', { p_id: id, p_fields: fields })
  }

  listContractors() {
    return backend.call('list_norva_site_safety_contractors', {}, { gives: listOf<Contractor> })
  }

  /** Changes only the given fields; without an id it adds a contractor. */
  saveContractor(id: string | null, fields: Record<string, string>) {
    return backend.call('save_norva_site_safety_contractor', { p_id: id, p_fields: fields })
  }

  addContractorDocument({ organizationId, contractorId, fields, file }: NewContractorDocument) {
    const record = (path: string | null) =>
      backend.call(
        'add_norva_site_safety_contractor_document',
        { p_contractor_id: contractorId, p_fields: fields, p_file_path: path },
        { gives: nothing },
      )
    if (!file) return record(null)
    const name = `${crypto.randomUUID()}-${storedFileName(file.name)}`
    const path = [organizationId, 'CONTRACTOR', contractorId, name].join('/')
    return storeEvidenceFile(path, file, () => record(path))
  }

  getContractorProfile(contractorId: string) {
    return backend.call<ContractorProfile>('get_norva_site_safety_contractor_profile', {
      p_contractor_id: contractorId,
    })
  }
}

export const registersRepository = new RegistersRepository()
