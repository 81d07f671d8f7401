import { ChevronDown } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { Client } from '@/registers/registersRepository'
import { StatusBadge } from '@/ui/StatusBadge'
import styles from './ClientEntry.module.css'
import { ClientDetails } from './ClientDetails'

export interface ClientEntryProps {
  client: Client
  isOpen: boolean
  onToggle: () => void
  canManage: boolean
  onEdit: () => void
  onStatus: (status: string) => void
}

export function ClientEntry({ isOpen, onToggle, ...details }: ClientEntryProps) {
  const { t } = useTranslation('registers')
  const { client } = details
  return (
    <div className={styles.entry}>
      <button type="button" className={styles.line} aria-expanded={isOpen} onClick={onToggle}>
        <ChevronDown size={16} aria-hidden className={styles.mark} />
        <bdi>
          <strong>{client.name}</strong>
        </bdi>
        · <span>{t(`clients.types.${client.clientType}`)}</span> ·
        <span>{t('clients.projectCount', { count: client.projects.length })}</span>
        {client.status !== 'ACTIVE' && (
          <>
            · <StatusBadge status="CLOSED">{t(`clients.statuses.${client.status}`)}</StatusBadge>
          </>
        )}
      </button>
      {isOpen && <ClientDetails {...details} />}
    </div>
  )
}
