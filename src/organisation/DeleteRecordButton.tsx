import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { TextField } from '@/ui/TextField'
import styles from './governance/deletion.module.css'
import { governanceRepository, type RecordType } from './governanceRepository'

interface DeleteRecordButtonProps {
  type: RecordType
  id: string
  needsReason: boolean
  /** The record is gone: the page leads back to its list. */
  onDeleted: () => unknown
}

/** Deletes a record in two steps. */
export function DeleteRecordButton({ type, id, needsReason, onDeleted }: DeleteRecordButtonProps) {
  const { t } = useTranslation('governance')
  const [isConfirming, setConfirming] = useState(false)
  const [reason, setReason] = useState('')
  const { run, busy, error, setError } = useAction()

  if (!isConfirming) {
    return (
      <Button variant="ghost" size="sm" onClick={() => setConfirming(true)}>
        <Trash2 size={14} aria-hidden />
        {t('delete.action')}
      </Button>
    )
  }

  function handleCancel() {
    setError('')
    setConfirming(false)
  }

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
        onChange={(event) => setReason(event.target.value)}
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
        <Button size="sm" variant="ghost" onClick={handleCancel}>
          {t('cancel')}
        </Button>
      </ButtonRow>
      <ErrorMessage>{error}</ErrorMessage>
    </div>
  )
}
