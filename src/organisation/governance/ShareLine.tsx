import { X } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { IconButton } from '@/ui/IconButton'
import type { RecordShare } from '../governanceRepository'
import styles from '../cardList.module.css'

interface ShareLineProps {
  share: RecordShare
  busy: string | null
  /** None for who may not share the record. */
  onStop?: () => unknown
}

export function ShareLine({ share, busy, onStop }: ShareLineProps) {
  const { t } = useTranslation('governance')
  const { userId, name, role, permission, sharedByName } = share
  return (
    <li className={styles.item}>
      <span>
        <strong id={`share-${userId}`}>
          <bdi>{name}</bdi>
        </strong>
        {` · ${t(`role.${role}`)} · ${t(`sharing.permission.${permission}`)}`}
        {sharedByName && (
          <span className={styles.secondary}> · {t('sharing.sharedBy', { name: sharedByName })}</span>
        )}
      </span>
      {onStop && (
        <IconButton
          small
          label={t('sharing.stop')}
          aria-describedby={`share-${userId}`}
          disabled={busy !== null}
          aria-busy={busy === userId}
          onClick={onStop}
        >
          <X size={16} aria-hidden />
        </IconButton>
      )}
    </li>
  )
}
