import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { TextField } from '@/ui/TextField'
import styles from './deletion.module.css'
import { governanceRepository, type RecordType } from '../governanceRepository'

export interface Deletion {
  type: RecordType
  id: string
  needsReason: boolean
  /** The record is gone: the page leads back to its list. */
  onDeleted: () => unknown
}

interface ConfirmDeletionProps extends Deletion {
  reason: string
  onChange: (reason: string) => void
  onCancel: () => void
}

/** Asks whether to delete a record, and does. */
export function ConfirmDeletion({
  type,
  id,
  needsReason,
  onDeleted,
  reason,
  onChange,
  onCancel,
}: ConfirmDeletionProps) {
  const { t } = useTranslation('governance')
  const { run, busy, error } = useAction()

  const handleDelete = () =>
    run('delete', () => governanceRepository.deleteRecord(type, id, reason.trim() || null), {
      failed: t('error'),
      done: onDeleted,
    })

  return (
    <div className={styles.box}>
      <p className={styles.question}>{t(`delete.confirm.${type}`)}</p>
      <TextField
        name="deletionReason"
        label={t(needsReason ? 'delete.reasonRequired' : 'delete.reasonOptional')}
        value={reason}
        onChange={(event) => onChange(event.target.value)}
      />
      <ButtonRow areApart>
        <Button
          size="sm"
          variant="danger"
          loading={busy !== null}
          disabled={needsReason && !reason.trim()}
          onClick={handleDelete}
        >
          {t('delete.confirmAction')}
        </Button>
        <Button size="sm" variant="ghost" onClick={onCancel}>
          {t('cancel')}
        </Button>
      </ButtonRow>
      <ErrorMessage>{error}</ErrorMessage>
    </div>
  )
}
