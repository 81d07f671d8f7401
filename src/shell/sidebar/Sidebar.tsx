import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useFocusTrap } from '@/ui/useFocusTrap'
import { useAppLayout } from '../appLayoutState'
import { UserMenu } from '../userMenu/UserMenu'
import styles from './Sidebar.module.css'
import { SidebarHead } from './SidebarHead'
import { SidebarNavigation } from './SidebarNavigation'

/** From this width on the sidebar stands beside the page, so an open drawer has nothing left to cover. */
function useCloseWhenWide(close: () => void) {
  useEffect(() => {
    const wide = window.matchMedia?.('(min-width: 901px)')
    wide?.addEventListener('change', close)
    return () => wide?.removeEventListener('change', close)
  }, [close])
}

export function Sidebar() {
  const { t } = useTranslation('shell')
  const { sidebarCollapsed, mobileSidebarOpen, closeMobileSidebar } = useAppLayout()
  const sidebar = useRef<HTMLDivElement>(null)
  useFocusTrap(sidebar, mobileSidebarOpen, closeMobileSidebar)
  useCloseWhenWide(closeMobileSidebar)
  // The drawer always has room for the labels, and no button to bring them back.
  const collapsed = sidebarCollapsed && !mobileSidebarOpen
  const landmark = mobileSidebarOpen
    ? ({ role: 'dialog', 'aria-modal': true, 'aria-label': t('navigationLabel') } as const)
    : ({ role: 'complementary' } as const)
  return (
    <>
      {mobileSidebarOpen && (
        <div className={styles.backdrop} role="presentation" onClick={closeMobileSidebar} />
      )}
      <div
        ref={sidebar}
        className={styles.sidebar}
        data-collapsed={collapsed}
        data-open={mobileSidebarOpen}
        tabIndex={-1}
        {...landmark}
      >
        <SidebarHead collapsed={collapsed} />
        <SidebarNavigation collapsed={collapsed} />
        <UserMenu collapsed={collapsed} />
      </div>
    </>
  )
}
