import { useTranslation } from 'react-i18next'
import type { Client } from '@/registers/registersRepository'
import { FoldMark } from '@/ui/FoldMark'
import { StatusBadge } from '@/ui/StatusBadge'
import styles from './ClientEntry.module.css'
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

/** Kept outside, so that it happens once: when the entry appears. */
const bringIntoView = (entry: HTMLElement | null) => entry?.scrollIntoView({ block: 'center' })

export function ClientEntry({ isFocused, isOpen, onToggle, ...details }: ClientEntryProps) {
  const { t } = useTranslation('registers')
  const { client } = details
  return (
    <div ref={isFocused ? bringIntoView : undefined} className={styles.entry}>
      <button type="button" className={styles.line} aria-expanded={isOpen} onClick={onToggle}>
        <FoldMark />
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
