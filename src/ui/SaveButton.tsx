import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { AskingButton } from './AskingButton'
import type { ButtonProps } from './Button'
import styles from './SaveButton.module.css'

interface SaveButtonProps extends Omit<ButtonProps, 'onClick' | 'sends'> {
  /** Something beside it is not stored yet. */
  isChanged: boolean
  /** It is there only while something is changed. */
  comesWithChanges?: boolean
  /** What somebody has to know before they save. */
  asks?: string | false
  /** Instead of "Saved." */
  saved?: string
  /** Answers whether it was stored. */
  onClick: () => Promise<boolean>
}

/** "Save" for what stays open: it says that it was done, until something is changed again. */
export function SaveButton(props: SaveButtonProps) {
  const { isChanged, comesWithChanges, asks, saved, onClick, children, ...button } = props
  const { t } = useTranslation('common')
  const [isSaved, setSaved] = useState(false)

  async function handleClick() {
    setSaved(false)
    setSaved(await onClick())
  }

  return (
    <>
      {(isChanged || !comesWithChanges) && (
        <AskingButton {...button} sends asks={asks} onClick={handleClick}>
          {children ?? t('save')}
        </AskingButton>
      )}
      <span role="status" className={styles.saved}>
        {isSaved && !isChanged && (saved ?? t('saved'))}
      </span>
    </>
  )
}
