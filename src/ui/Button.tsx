import type { ComponentProps } from 'react'
import { useTranslation } from 'react-i18next'
import styles from './Button.module.css'
import { showUnclear } from './showUnclear'

export interface ButtonProps extends ComponentProps<'button'> {
  variant?: 'primary' | 'ghost' | 'danger'
  size?: 'md' | 'sm' | 'xs'
  /** The action is running: the button waits and says so. */
  loading?: boolean
  /** It saves or calculates with what is typed beside it. What cannot be read there must be put right first. */
  sends?: boolean
  fullWidth?: boolean
}

export function Button({
  children,
  type = 'button',
  variant = 'primary',
  size = 'md',
  loading = false,
  sends = type === 'submit',
  fullWidth = false,
  disabled,
  className,
  onClick,
  ...rest
}: ButtonProps) {
  const { t } = useTranslation('common')
  const classes = [styles.button, styles[variant], styles[size], fullWidth && styles.fullWidth, className]
  return (
    <button
      {...rest}
      type={type}
      className={classes.filter(Boolean).join(' ')}
      disabled={disabled || loading}
      aria-busy={loading || undefined}
      onClick={(event) => {
        if (sends && showUnclear(event.currentTarget)) event.preventDefault()
        else onClick?.(event)
      }}
    >
      {loading ? t('loading') : children}
    </button>
  )
}
