/*
 * Lists the people with whom a record is shared and, where canShare is set, lets the user stop a
 * share or add one. useSharing supplies the shares, the people to choose from and the reload. Both
 * kinds of change go through act, which runs them under a key and names the reload and the
 * parent's callback as the step that follows.
 */
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import type { ServiceResult } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { governanceRepository, type RecordType } from './governanceRepository'
import { ShareForm } from './governance/ShareForm'
import { ShareLine } from './governance/ShareLine'
import styles from './cardList.module.css'
import { useSharing } from './governance/useSharing'

interface RecordSharingCardProps {
  type: RecordType
  id: string
  /** Whether to offer sharing, besides showing it. */
  canShare: boolean
  /**
   * Runs beside the card's own reload, and may return a promise or nothing: Promise.all takes
   * both.
   */
  onChanged?: () => unknown
}

/** Who else sees a private record, and what they may do with it. */
export function RecordSharingCard({ type, id, canShare, onChanged }: RecordSharingCardProps) {
  const { t } = useTranslation('governance')
  const { shares, choices, reload } = useSharing(type, id)
  const { run, busy, error } = useAction()

  // The key is what busy is compared with: the user's id when a share is stopped, 'share' when one
  // is added. The form therefore shows as sharing only for its own change.
  const act = (key: string, operation: () => Promise<ServiceResult>) =>
    run(key, operation, { failed: t('error'), done: () => Promise.all([reload(), onChanged?.()]) })

  return (
    <Card title={t('sharing.title')} note={t('sharing.private')}>
      <div className={styles.content}>
        <ErrorMessage>{error}</ErrorMessage>
        {shares.length === 0 ? (
          <Note>{t('sharing.none')}</Note>
        ) : (
          <ul className={styles.items}>
            {shares.map((share) => (
              <ShareLine
                key={share.userId}
                share={share}
                busy={busy}
                onStop={
                  canShare
                    ? () => act(share.userId, () => governanceRepository.unshare(type, id, share.userId))
                    : undefined
                }
              />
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
      </div>
    </Card>
  )
}
