import type { useAction } from '@/core/useAction'
import type { Client } from '@/registers/registersRepository'
import type { Site } from '../projectsRepository'

/** What the two cards of the projects page share. */
export interface PlacesEditing {
  clients: Client[]
  sites: Site[]
  action: ReturnType<typeof useAction>
  canManage: boolean
  onSaved: () => Promise<unknown>
}
