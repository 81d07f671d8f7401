import { createContext, useCallback, useContext, useState } from 'react'
import type { ReactNode } from 'react'
import { useLocation } from 'react-router'
import { keepOnDevice, readFromDevice } from '@/core/deviceStorage'

const COLLAPSED_KEY = 'norva_site_safety_sidebar_collapsed'

/** What the parts of the signed-in frame know of each other. */
export interface LayoutState {
  sidebarCollapsed: boolean
  toggleSidebarCollapsed: () => void
  mobileSidebarOpen: boolean
  openMobileSidebar: () => void
  closeMobileSidebar: () => void
  userMenuOpen: boolean
  toggleUserMenu: () => void
  closeUserMenu: () => void
  activeProjectId: string | null
  activeSiteId: string | null
}

const LayoutContext = createContext<LayoutState | null>(null)

function useCollapsedSidebar() {
  const [sidebarCollapsed, setCollapsed] = useState(() => readFromDevice(COLLAPSED_KEY) === 'true')
  const toggleSidebarCollapsed = useCallback(() => {
    setCollapsed((collapsed) => {
      keepOnDevice(COLLAPSED_KEY, String(!collapsed))
      return !collapsed
    })
  }, [])
  return { sidebarCollapsed, toggleSidebarCollapsed }
}

/** The drawer of narrow screens covers the page, so whoever moves to another page wants it gone. */
function useMobileSidebar(path: string) {
  const [drawer, setDrawer] = useState({ open: false, path })
  if (drawer.path !== path) setDrawer({ open: false, path })
  const openMobileSidebar = useCallback(() => setDrawer((current) => ({ ...current, open: true })), [])
  const closeMobileSidebar = useCallback(() => setDrawer((current) => ({ ...current, open: false })), [])
  return { mobileSidebarOpen: drawer.open, openMobileSidebar, closeMobileSidebar }
}

function useUserMenu() {
  const [userMenuOpen, setOpen] = useState(false)
  const toggleUserMenu = useCallback(() => setOpen((open) => !open), [])
  const closeUserMenu = useCallback(() => setOpen(false), [])
  return { userMenuOpen, toggleUserMenu, closeUserMenu }
}

export function LayoutProvider({ children }: { children: ReactNode }) {
  const { pathname } = useLocation()
  const state: LayoutState = {
    ...useCollapsedSidebar(),
    ...useMobileSidebar(pathname),
    ...useUserMenu(),
    activeProjectId: /^\/projects\/([^/]+)/.exec(pathname)?.[1] ?? null,
    activeSiteId: /^\/projects\/[^/]+\/sites\/([^/]+)/.exec(pathname)?.[1] ?? null,
  }
  return <LayoutContext value={state}>{children}</LayoutContext>
}

export function useAppLayout() {
  const state = useContext(LayoutContext)
  if (!state) throw new Error('useAppLayout must be used within a LayoutProvider.')
  return state
}
