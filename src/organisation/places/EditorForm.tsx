import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import styles from './places.module.css'

interface EditorFormProps {
  isBusy: boolean
  isComplete: boolean
  onSave: () => void
  onCancel: () => void
  children: ReactNode
}

/** A form inside a card, which opens for one record and closes again. */
export function EditorForm({ isBusy, isComplete, onSave, onCancel, children }: EditorFormProps) {
  const { t } = useTranslation('common')
  return (
    <form
      noValidate
      className={styles.editor}
      onSubmit={(event) => {
        event.preventDefault()
        if (isComplete) onSave()
      }}
    >
      {children}
      <div className={styles.buttons}>
        <Button type="submit" disabled={!isComplete} loading={isBusy}>
          {t('save')}
        </Button>
        <Button variant="ghost" onClick={onCancel}>
          {t('cancel')}
        </Button>
      </div>
    </form>
  )
}
