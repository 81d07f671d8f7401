import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { TextField } from '@/ui/TextField'
import styles from './rating.module.css'

interface SaveRatingProps {
  id: string
  reason: string
  needsReason: boolean
  isSaving: boolean
  onReason: (reason: string) => void
  onSave: () => unknown
}

/** Appears once something is changed. */
export function SaveRating({ id, reason, needsReason, isSaving, onReason, onSave }: SaveRatingProps) {
  const { t } = useTranslation(['methodStatements', 'common'])
  return (
    <div className={styles.save}>
      {needsReason && (
        <TextField
          name={`reason-${id}`}
          aria-label={t('table.reason')}
          placeholder={t('table.reason')}
          value={reason}
          onChange={(event) => onReason(event.target.value)}
        />
      )}
      <Button size="sm" loading={isSaving} disabled={needsReason && !reason.trim()} onClick={onSave}>
        {t('common:saveAction')}
      </Button>
    </div>
  )
}
