import { backendService, listOf } from '@/core/backendService'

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

export interface Contractor {
  id: string
  name: string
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
}

export const registersRepository = new RegistersRepository()
