import { useTranslation } from 'react-i18next'
import type { Client } from '@/registers/registersRepository'
import { DotLine } from '@/ui/DotLine'
import { RecordEntry } from '@/ui/RecordEntry'
import { StatusBadge } from '@/ui/StatusBadge'
import { ClientDetails } from './ClientDetails'

export interface ClientEntryProps {
  client: Client
  /** The address asks for it. */
  isFocused: boolean
  isOpen: boolean
  onToggle: () => void
  canManage: boolean
  onEdit: () => void
  onStatus: (status: string) => void
}

export function ClientEntry({ isFocused, isOpen, onToggle, ...details }: ClientEntryProps) {
  const { t } = useTranslation('registers')
  const { client } = details
  return (
    <RecordEntry
      title={<bdi>{client.name}</bdi>}
      state={
        client.status !== 'ACTIVE' && (
          <StatusBadge status="CLOSED">{t(`clients.statuses.${client.status}`)}</StatusBadge>
        )
      }
      details={
        <DotLine>
          {t(`clients.types.${client.clientType}`)}
          {t('clients.projectCount', { count: client.projects.length })}
        </DotLine>
      }
      isFocused={isFocused}
      isOpen={isOpen}
      onToggle={onToggle}
    >
      <ClientDetails {...details} />
    </RecordEntry>
  )
}
