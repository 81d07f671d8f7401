/*
 * Lays out the header: the sidebar button and brand first, then the history bar, the emergency
 * report and the tools handed in by the caller, and the menus, weather and greeting at the end. It
 * keeps no state of its own; whether the sidebar is open comes from useAppLayout.
 */
import { Menu } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { afterPage } from '@/core/fetchedParts'
import { useAppLayout } from '../appLayoutState'
import { AppLogo } from '@/ui/AppLogo'
import { EmergencyQuickReport } from '../emergency/EmergencyQuickReport'
import { NotificationsMenu } from '../notifications/NotificationsMenu'
import { OrganizationMenu } from '../organizationMenu/OrganizationMenu'
import { Greeting } from './Greeting'
import { HistoryBar } from './HistoryBar'
import styles from './MobileHeader.module.css'

/**
 * The import is dynamic, so the widget's code can load apart from the header's; the named export
 * is picked out of the module once it has arrived.
 */
const WeatherWidget = afterPage(async () => (await import('../weather/WeatherWidget')).WeatherWidget)

/** The one header of the frame, at every width. */
export function MobileHeader({ tools }: { tools: ReactNode }) {
  // The first namespace is the default one: 'toggleSidebar' is looked up in shell, while the name
  // of the application needs its 'common:' prefix.
  const { t } = useTranslation(['shell', 'common'])
  // One button serves both ways: it picks the opposite action from this state and reports the
  // state in aria-expanded.
  const { mobileSidebarOpen, openMobileSidebar, closeMobileSidebar } = useAppLayout()
  return (
    <header className={styles.header}>
      <div className={styles.start}>
        <button
          type="button"
          className={styles.sidebarButton}
          aria-label={t('toggleSidebar')}
          title={t('toggleSidebar')}
          aria-expanded={mobileSidebarOpen}
          onClick={mobileSidebarOpen ? closeMobileSidebar : openMobileSidebar}
        >
          <Menu size={22} aria-hidden />
        </button>
        <Link to="/dashboard" className={styles.brand}>
          <AppLogo size={28} />
          <span className={styles.name}>{t('common:appName')}</span>
        </Link>
      </div>
      <HistoryBar />
      <EmergencyQuickReport />
      {tools}
      <div className={styles.end}>
        <OrganizationMenu />
        <WeatherWidget />
        <Greeting />
        <NotificationsMenu />
      </div>
    </header>
  )
}
