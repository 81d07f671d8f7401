import type { LucideIcon } from 'lucide-react'
import { NavLink } from 'react-router'
import { useAppLayout } from '../appLayoutState'
import styles from './Sidebar.module.css'

interface NavEntryProps {
  to: string
  label: string
  icon: LucideIcon
  collapsed: boolean
  /** Lit on this very path only, not on those below it. */
  exact?: boolean
}

/** Scrolls the menu, and nothing around it, to the page that is open. Whoever points at the menu is choosing another one. */
function showInMenu(icon: SVGSVGElement | null) {
  const menu = icon?.closest('nav')
  if (!menu || menu.matches(':hover')) return
  const shown = menu.getBoundingClientRect()
  const entry = icon!.closest('a')!.getBoundingClientRect()
  menu.scrollTop += Math.min(entry.top - shown.top, 0) + Math.max(entry.bottom - shown.bottom, 0)
}

export function NavEntry({ to, label, icon: Icon, collapsed, exact = false }: NavEntryProps) {
  const { closeMobileSidebar } = useAppLayout()
  return (
    <li>
      <NavLink
        to={to}
        end={exact}
        className={styles.entry}
        title={collapsed ? label : undefined}
        onClick={closeMobileSidebar}
      >
        {({ isActive }) => (
          <>
            <Icon size={18} strokeWidth={2} aria-hidden ref={isActive ? showInMenu : undefined} />
            {!collapsed && <span>{label}</span>}
          </>
        )}
      </NavLink>
    </li>
  )
}
