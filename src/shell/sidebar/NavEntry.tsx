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
        <Icon size={18} strokeWidth={2} aria-hidden />
        {!collapsed && <span>{label}</span>}
      </NavLink>
    </li>
  )
}
