/*
 * Shows one attachment as a list item, with a title that opens it and, where onRemove is given, a
 * button that removes it. The address is asked for on the press and not when the line is drawn,
 * since the signed address of a stored file works for only 300 seconds. The title's element has an
 * id made from the item's, which the remove button names as its description, so that equal buttons
 * on several lines can be told apart.
 */
import { Trash2 } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { openWhenReady } from '@/core/openWhenReady'
import { AskingButton } from '@/ui/AskingButton'
import { LinkButton } from '@/ui/LinkButton'
import { type AttachmentItem, attachmentsRepository } from '../attachmentsRepository'
import styles from '../cardList.module.css'

interface AttachmentLineProps {
  item: AttachmentItem
  /**
   * The key of the action under way, or null. Any key disables the remove button, but only this
   * item's id has it show as loading: during 'upload' it is merely disabled.
   */
  busy: string | null
  /** None for who may not remove it. */
  onRemove?: () => unknown
}

export function AttachmentLine({ item, busy, onRemove }: AttachmentLineProps) {
  const { t, i18n } = useTranslation('common')
  const { title, path, fileKind, capturedByName, capturedAt } = item
  const day = formatShortDate(capturedAt, i18n.language)
  return (
    <li className={styles.item}>
      <span>
        <LinkButton onClick={() => openWhenReady(() => attachmentsRepository.openUrl(path, fileKind))}>
          <bdi id={`file-${item.id}`}>{title}</bdi>
        </LinkButton>
        <span className={styles.details}>
          {t(`attachments.kind.${fileKind}`)} · <bdi>{capturedByName ?? '—'}</bdi> · {day}
        </span>
      </span>
      {onRemove && (
        <AskingButton
          size="sm"
          variant="ghost"
          asks={`${t('attachments.remove')}: ${title}`}
          aria-label={t('attachments.remove')}
          aria-describedby={`file-${item.id}`}
          title={t('attachments.remove')}
          disabled={busy !== null}
          loading={busy === item.id}
          onClick={onRemove}
        >
          <Trash2 size={16} aria-hidden />
        </AskingButton>
      )}
    </li>
  )
}
