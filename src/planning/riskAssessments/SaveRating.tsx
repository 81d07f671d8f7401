/*
 * Offers the save button for one rating and, where a change has to be explained, a field for the
 * reason. The text and the flags belong to the caller, which also does the saving.
 */
import { useTranslation } from 'react-i18next'
import { SaveButton } from '@/ui/SaveButton'
import { TextField } from '@/ui/TextField'
import styles from './rating.module.css'

interface SaveRatingProps {
  id: string
  isUnsaved: boolean
  reason: string
  /**
   * Holds the button back until the reason has more than spaces in it. The field itself shows only
   * while there is something unsaved.
   */
  needsReason: boolean
  isSaving: boolean
  onReason: (reason: string) => void
  onSave: () => Promise<boolean>
}

/** Appears once something is changed. */
export function SaveRating(props: SaveRatingProps) {
  const { id, isUnsaved, reason, needsReason, isSaving, onReason, onSave } = props
  const { t } = useTranslation('methodStatements')
  return (
    <div className={styles.save}>
      {isUnsaved && needsReason && (
        <TextField
          name={`reason-${id}`}
          aria-label={t('table.reason')}
          placeholder={t('table.reason')}
          value={reason}
          onChange={(event) => onReason(event.target.value)}
        />
      )}
      <SaveButton
        size="sm"
        isChanged={isUnsaved}
        comesWithChanges
        loading={isSaving}
        disabled={needsReason && !reason.trim()}
        onClick={onSave}
      />
    </div>
  )
}
