import { WifiOff } from 'lucide-react'
import i18next from 'i18next'
import { Component, type ReactNode } from 'react'
import { Button } from '@/ui/Button'
import styles from './PageErrorBoundary.module.css'

const PAGE_CODE_FAILED =
  /dynamically imported module|importing a module script failed|error loading dynamically|ChunkLoadError|Loading chunk|unable to preload css/i

const RELOADED_AT = 'norva_page_reload_at'
const SHORTEST_PAUSE_MS = 30_000

export function isChunkLoadError(error: unknown): boolean {
  const message = (error as Error | undefined)?.message || String(error)
  return PAGE_CODE_FAILED.test(message)
}

function lastReload(): number {
  try {
    return Number(sessionStorage.getItem(RELOADED_AT)) || 0
  } catch {
    return 0
  }
}

/** Whether the reload could be noted down. One that could not would be repeated for ever, so it may happen only once. */
export function mayReload(): boolean {
  if (Date.now() - lastReload() <= SHORTEST_PAUSE_MS) return false
  try {
    sessionStorage.setItem(RELOADED_AT, String(Date.now()))
    return true
  } catch {
    const [navigation] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
    return navigation?.type !== 'reload'
  }
}

interface PageErrorBoundaryProps {
  /** A new value shows the children again. */
  resetKey?: unknown
  children?: ReactNode
}

/** Recovers from a page whose code could not be fetched. Every other error passes through. */
export class PageErrorBoundary extends Component<
  PageErrorBoundaryProps,
  { failed: boolean; resetKey: unknown }
> {
  override state = { failed: false, resetKey: this.props.resetKey }

  static getDerivedStateFromError(error: unknown) {
    if (!isChunkLoadError(error)) throw error
    return { failed: true }
  }

  static getDerivedStateFromProps({ resetKey }: PageErrorBoundaryProps, held: { resetKey: unknown }) {
    return resetKey === held.resetKey ? null : { failed: false, resetKey }
  }

  override componentDidCatch() {
    if (navigator.onLine && mayReload()) window.location.reload()
  }

  override render() {
    if (!this.state.failed) return this.props.children
    return (
      <div role="alert" className={styles.panel}>
        <WifiOff size={32} aria-hidden />
        <strong>{i18next.t('pageLoad.title')}</strong>
        <p>{i18next.t('pageLoad.body')}</p>
        <Button onClick={() => window.location.reload()}>{i18next.t('pageLoad.retry')}</Button>
      </div>
    )
  }
}
