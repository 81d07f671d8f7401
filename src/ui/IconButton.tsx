import type { ComponentProps } from 'react'
import styles from './IconButton.module.css'

export interface IconButtonProps extends Omit<ComponentProps<'button'>, 'aria-label'> {
  /** What it does: read aloud, and shown to a resting pointer. */
  label: string
  /** Where the pointer is told more, such as a key. */
  title?: string
  /** For cards and dialogs; the frame's own buttons are larger. */
  small?: boolean
}

export function IconButton({ label, title = label, small = false, className, ...button }: IconButtonProps) {
  const classes = [styles.iconButton, small && styles.small, className]
  return (
    <button
      type="button"
      {...button}
      className={classes.filter(Boolean).join(' ')}
      aria-label={label}
      title={title}
    />
  )
}
