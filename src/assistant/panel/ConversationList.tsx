/*
 * Lists the saved conversations under a button for a new one, and lets each be opened or deleted.
 * The entries are loaded once through useLoaded, and deleted ones are remembered by id and left
 * out of what is shown, so the list is not loaded again for a deletion. While isSettled is false,
 * every button here is disabled.
 */
import { Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { IconButton } from '@/ui/IconButton'
import { conversations } from '../conversations'
import styles from './ConversationList.module.css'

interface ConversationListProps {
  currentId: string | null
  /** Whether another conversation may take the current one's place. */
  isSettled: boolean
  onOpen: (id: string) => void
  onNew: () => void
  /** Answers whether it is gone. */
  onDelete: (id: string) => Promise<boolean>
}

export function ConversationList({ currentId, isSettled, onOpen, onNew, onDelete }: ConversationListProps) {
  const { t, i18n } = useTranslation('assistant')
  const { value, hasAnswered } = useLoaded(() => conversations.list())
  const [deleted, setDeleted] = useState<string[]>([])
  // Nothing has loaded at first, so an empty list stands in, and hasAnswered keeps the "none" text
  // away until then. With a, b and c loaded and b deleted, a and c are shown.
  const shown = (value ?? []).filter(({ id }) => !deleted.includes(id))

  async function handleDelete(id: string) {
    // An entry stays until onDelete has answered true. Adding to the list as it was before keeps
    // both ids when two deletions end close together.
    if (await onDelete(id)) setDeleted((before) => [...before, id])
  }

  return (
    <div className={styles.list}>
      <Button variant="ghost" disabled={!isSettled} onClick={onNew}>
        <Plus size={18} aria-hidden />
        {t('conversations.new')}
      </Button>
      {hasAnswered && shown.length === 0 && <p>{t('conversations.none')}</p>}
      <ul>
        {shown.map(({ id, title, updatedAt }) => (
          <li key={id} className={styles.entry} data-current={id === currentId || undefined}>
            <button type="button" disabled={!isSettled} onClick={() => onOpen(id)}>
              <b>
                <bdi>{title}</bdi>
              </b>
              <small>{formatMoment(updatedAt, i18n.language)}</small>
            </button>
            <IconButton
              small
              label={t('conversations.delete')}
              disabled={!isSettled}
              onClick={() => void handleDelete(id)}
            >
              <Trash2 size={18} aria-hidden />
            </IconButton>
          </li>
        ))}
      </ul>
    </div>
  )
}
