import { X } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import type { ServiceResult } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { Card } from '@/ui/Card'
import { IconButton } from '@/ui/IconButton'
import { governanceRepository, type RecordType } from './governanceRepository'
import { ShareForm } from './governance/ShareForm'
import styles from './governance/sharing.module.css'
import { useSharing } from './governance/useSharing'

interface RecordSharingCardProps {
  type: RecordType
  id: string
  /** Whether to offer sharing, besides showing it. */
  canShare: boolean
  onChanged?: () => unknown
}

/** Who else sees a private record, and what they may do with it. */
export function RecordSharingCard({ type, id, canShare, onChanged }: RecordSharingCardProps) {
  const { t } = useTranslation('governance')
  const { shares, choices, reload } = useSharing(type, id)
  const { run, busy, error } = useAction()

  const act = (key: string, operation: () => Promise<ServiceResult>) =>
    run(key, operation, { failed: t('error'), done: () => Promise.all([reload(), onChanged?.()]) })

  return (
    <Card title={t('sharing.title')} note={t('sharing.private')}>
      <ErrorMessage>{error}</ErrorMessage>
      {shares.length === 0 ? (
        <p className={styles.none}>{t('sharing.none')}</p>
      ) : (
        <ul className={styles.shares}>
          {shares.map(({ userId, name, role, permission, sharedByName }) => (
            <li key={userId} className={styles.share}>
              <span>
                <strong>
                  <bdi>{name}</bdi>
                </strong>
                {` · ${t(`role.${role}`)} · ${t(`sharing.permission.${permission}`)}`}
                {sharedByName && (
                  <span className={styles.by}> · {t('sharing.sharedBy', { name: sharedByName })}</span>
                )}
              </span>
              {canShare && (
                <IconButton
                  small
                  label={t('sharing.stop')}
                  disabled={busy !== null}
                  aria-busy={busy === userId}
                  onClick={() => act(userId, () => governanceRepository.unshare(type, id, userId))}
                >
                  <X size={16} aria-hidden />
                </IconButton>
              )}
            </li>
          ))}
        </ul>
      )}
      {canShare && (
        <ShareForm
          type={type}
          people={choices}
          isSharing={busy === 'share'}
          onShare={(userId, permission) =>
            act('share', () => governanceRepository.share(type, id, userId, permission))
          }
        />
      )}
    </Card>
  )
}
