import { TriangleAlert, WifiOff } from 'lucide-react'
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

/**
 * Whether the page may reload itself. It may not twice within a short time; where that time cannot be noted, it may only
 * if it was not reloaded before.
 */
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

/** Loads the page anew where its code is gone: the application has a new version. */
export function reloadForCode(error: unknown) {
  if (isChunkLoadError(error) && navigator.onLine && mayReload()) window.location.reload()
}

interface PageErrorBoundaryProps {
  /** A new value shows the children again. */
  resetKey?: unknown
  children?: ReactNode
}

type Failure = 'pageLoad' | 'pageFailed'

/** Shows a panel in place of a page that fails, and leaves what stands around it. */
export class PageErrorBoundary extends Component<
  PageErrorBoundaryProps,
  { failure: Failure | null; resetKey: unknown }
> {
  override state = { failure: null as Failure | null, resetKey: this.props.resetKey }

  static getDerivedStateFromError(error: unknown) {
    return { failure: isChunkLoadError(error) ? 'pageLoad' : 'pageFailed' }
  }

  static getDerivedStateFromProps({ resetKey }: PageErrorBoundaryProps, held: { resetKey: unknown }) {
    return resetKey === held.resetKey ? null : { failure: null, resetKey }
  }

  override componentDidCatch(error: unknown) {
    reloadForCode(error)
  }

  /** Code that could not be fetched needs a reload. Anything else is tried again without a network. */
  private readonly tryAgain = () => {
    if (this.state.failure === 'pageLoad') window.location.reload()
    else this.setState({ failure: null })
  }

  override render() {
    const { failure } = this.state
    if (!failure) return this.props.children
    const Icon = failure === 'pageLoad' ? WifiOff : TriangleAlert
    return (
      <div role="alert" className={styles.panel}>
        <Icon size={32} aria-hidden />
        <strong>{i18next.t(`${failure}.title`)}</strong>
        <p>{i18next.t(`${failure}.body`)}</p>
        <Button onClick={this.tryAgain}>{i18next.t(`${failure}.retry`)}</Button>
      </div>
    )
  }
}
