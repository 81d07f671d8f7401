import styles from './LoadingState.module.css'

export interface LoadingStateProps {
  message?: string
  size?: 'sm' | 'md' | 'lg'
  fullHeight?: boolean
}

export function LoadingState({ message, size = 'md', fullHeight = false }: LoadingStateProps) {
  return (
    <div
      role="status"
      aria-live="polite"
      className={`${styles.state} ${fullHeight ? styles.fullHeight : ''}`}
    >
      <span className={`${styles.spinner} ${styles[size]}`} aria-hidden />
      {message && <span className={styles.message}>{message}</span>}
    </div>
  )
}
