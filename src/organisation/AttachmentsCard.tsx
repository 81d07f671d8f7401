import { Fragment } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { FailureText } from '@/core/FailureText'
import { canWritePermits, canWriteRecords, isOwnerOrAdmin, isSupervising } from '@/core/roles'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Fold } from '@/ui/Fold'
import { Note } from '@/ui/Note'
import { AttachmentControls } from './attachments/AttachmentControls'
import { AttachmentLine } from './attachments/AttachmentLine'
import styles from './cardList.module.css'
import { type RecordFiles, useAttachments } from './attachments/useAttachments'
import type { AttachmentItem } from './attachmentsRepository'

interface AttachmentsCardProps extends RecordFiles {
  title?: string
  /** Without a card of its own, for records that are one already: it has a title only where it is given one. */
  compact?: boolean
  /** For records of many parts: folded to its title and the number of files. */
  folds?: boolean
}

/** Medical reports and people's papers, of which outside parties are told nothing: not even that there are none. */
const PERSONAL: readonly string[] = ['INCIDENT', 'MEDICAL_EXAM', 'WORKER']

/** Every file, photograph and link of a record. */
export function AttachmentsCard({ title, compact = false, folds = false, ...record }: AttachmentsCardProps) {
  const { t } = useTranslation('common')
  const { profile } = useAuth()
  const { items, error, refused, unsent, isSending, remove, ...adding } = useAttachments(record)

  const mayWrite =
    record.entity === 'MEDICAL_EXAM'
      ? isSupervising(profile)
      : (record.entity === 'PERMIT' ? canWritePermits : canWriteRecords)(profile?.roleKey)
  const mayRemove = ({ removable, capturedBy }: AttachmentItem) =>
    mayWrite && removable && (capturedBy === profile?.id || isOwnerOrAdmin(profile))

  const content = (
    <div className={styles.content}>
      {compact && title && <strong>{title}</strong>}
      {mayWrite && <AttachmentControls {...adding} />}
      <ErrorMessage>
        {error && refused.length > 0
          ? refused.map(({ fileName, error: reason }, turn) => (
              <Fragment key={turn}>
                {turn > 0 && <br />}
                <bdi>{fileName}</bdi>: <FailureText>{reason || error}</FailureText>
              </Fragment>
            ))
          : error}
      </ErrorMessage>
      {unsent.length > 0 && (
        <ButtonRow>
          <bdi>{unsent.join(' · ')}</bdi>
          {!isSending && (
            <Button size="sm" onClick={() => adding.upload([])}>
              {t('pageFailed.retry')}
            </Button>
          )}
        </ButtonRow>
      )}
      {items.length === 0 ? (
        <Note>{t('attachments.none')}</Note>
      ) : (
        <ul className={styles.items}>
          {items.map((item) => (
            <AttachmentLine
              key={item.id}
              item={item}
              busy={adding.busy}
              onRemove={mayRemove(item) ? () => remove(item.id) : undefined}
            />
          ))}
        </ul>
      )}
    </div>
  )
  const heading = title ?? t('attachments.title')
  if (PERSONAL.includes(record.entity) && profile?.roleKey === 'viewer' && !profile.isOwner) return null
  if (folds)
    return (
      <Fold title={heading} summary={items.length}>
        {content}
      </Fold>
    )
  return compact ? content : <Card title={heading}>{content}</Card>
}
