/*
 * Draws the top of the sidebar: the brand, the version while there is room for it, and one button.
 * That button has two tasks, depending on whether the sidebar is an open drawer or stands beside
 * the page.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { APP_VERSION } from '@/core/appVersion'
import directions from '@/ui/directions.module.css'
import { useAppLayout } from '../appLayoutState'
import styles from './Sidebar.module.css'

function useSidebarButton() {
  const { sidebarCollapsed, toggleSidebarCollapsed, mobileSidebarOpen, closeMobileSidebar } = useAppLayout()
  // The drawer goes first: the stored collapse may still be true behind it, and toggling that
  // would leave the drawer open.
  if (mobileSidebarOpen) return { label: 'closeSidebar', handleClick: closeMobileSidebar } as const
  // Names what a press will do, not the present state. The literal types let the label serve as a
  // translation key.
  const label = sidebarCollapsed ? 'expandSidebar' : 'collapseSidebar'
  return { label, handleClick: toggleSidebarCollapsed } as const
}

export function SidebarHead({ collapsed }: { collapsed: boolean }) {
  const { t } = useTranslation(['shell', 'common'])
  const { label, handleClick } = useSidebarButton()
  const Chevron = collapsed ? ChevronRight : ChevronLeft
  return (
    <div className={styles.head}>
      <span className={styles.brand}>NORVA</span>
      {!collapsed && (
        <span className={styles.version} title={t('common:versionLabel', { version: APP_VERSION })}>
          v{APP_VERSION}
        </span>
      )}
      <button
        type="button"
        className={styles.collapse}
        aria-label={t(label)}
        title={t(label)}
        aria-expanded={!collapsed}
        onClick={handleClick}
      >
        <Chevron size={18} aria-hidden className={directions.mirrored} />
      </button>
    </div>
  )
}
