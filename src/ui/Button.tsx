import type { ComponentProps } from 'react'
import { useTranslation } from 'react-i18next'
import styles from './Button.module.css'

export interface ButtonProps extends ComponentProps<'button'> {
  variant?: 'primary' | 'ghost' | 'danger'
  size?: 'md' | 'sm' | 'xs'
  /** The action is running: the button waits and says so. */
  loading?: boolean
  fullWidth?: boolean
}

export function Button({
  children,
  type = 'button',
  variant = 'primary',
  size = 'md',
  loading = false,
  fullWidth = false,
  disabled,
  className,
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
    >
      {loading ? t('loading') : children}
    </button>
  )
}
