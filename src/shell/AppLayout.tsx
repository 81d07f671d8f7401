import { Suspense, useEffect, useLayoutEffect, useRef, type ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Outlet, useLocation, useSearchParams } from 'react-router'
import { IdentityGate } from '@/organisation/IdentityGate'
import { useAuth } from '@/core/auth'
import { PageErrorBoundary } from '@/core/PageErrorBoundary'
import { fetchTextsLater } from '@/core/translations'
import { LoadingState } from '@/ui/LoadingState'
import { focusOn, isTyping } from '@/ui/moveFocusTo'
import { Notice } from '@/ui/Notice'
import styles from './AppLayout.module.css'
import { afterPage } from '@/core/fetchedParts'
import { LayoutProvider } from './appLayoutState'
import { OfflineSyncBanner } from './banners/OfflineSyncBanner'
import { UnheardCalls } from './UnheardCalls'
import { EmergencyAlarm } from './emergency/EmergencyAlarm'
import { MobileHeader } from './header/MobileHeader'
import { Sidebar } from './sidebar/Sidebar'

const UpdateBanner = afterPage(async () => (await import('./updates/UpdateBanner')).UpdateBanner)
const DueChecklists = afterPage(async () => (await import('@/assets/DueChecklists')).DueChecklists)

/** A new page begins at its top, and the keyboard with it. A field that has the focus already keeps it. */
function useNewPages(pathname: string) {
  const main = useRef<HTMLElement>(null)
  const shown = useRef('')
  useLayoutEffect(() => {
    if (shown.current === pathname) return
    shown.current = pathname
    main.current!.scrollTop = 0
    if (!isTyping() || !main.current!.contains(document.activeElement)) focusOn(main.current!)
  }, [pathname])
  return main
}

/**
 * The frame of every signed-in page. What covers all pages stands before the header, banners stand above the page, and
 * `tools` in the header.
 */
export function AppLayout({ tools }: { tools: ReactNode }) {
  const { pathname } = useLocation()
  const { t } = useTranslation('shell')
  const { isStranger, profile } = useAuth()
  const [link] = useSearchParams()
  const main = useNewPages(pathname)
  useEffect(fetchTextsLater, [])
  return (
    <LayoutProvider>
      <div className={styles.frame}>
        <IdentityGate />
        <MobileHeader tools={tools} />
        <div className={styles.belowHeader}>
          <Sidebar />
          <main ref={main} className={styles.main}>
            <EmergencyAlarm />
            <OfflineSyncBanner />
            <UnheardCalls />
            {isStranger && (
              <div className={styles.notice}>
                <Notice tone="warning" title={t('noAccess')} />
              </div>
            )}
            <UpdateBanner />
            <DueChecklists />
            {profile && link.get('organization') ? (
              <div className={styles.notice}>
                <Notice tone="warning" title={t('linkElsewhere', { name: profile.organizationName })} />
              </div>
            ) : (
              <PageErrorBoundary resetKey={pathname}>
                <Suspense fallback={<LoadingState />}>
                  <Outlet />
                </Suspense>
              </PageErrorBoundary>
            )}
          </main>
        </div>
      </div>
    </LayoutProvider>
  )
}
