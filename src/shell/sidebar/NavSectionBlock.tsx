/*
 * Draws one section of the main menu, with a heading that folds its list. The fold itself is kept
 * by the parent; this block only decides whether it counts at the moment.
 */
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { FoldMark } from '@/ui/FoldMark'
import { NavEntry } from './NavEntry'
import type { NavGroup } from './navigationGroups'
import styles from './Sidebar.module.css'

interface NavSectionBlockProps {
  group: NavGroup
  collapsed: boolean
  folded: boolean
  onToggle: () => void
}

export function NavSectionBlock({ group, collapsed, folded, onToggle }: NavSectionBlockProps) {
  const { t } = useTranslation('shell')
  const { pathname } = useLocation()
  const listId = useId()
  // Compared by the beginning of the path, so a page below an entry, such as /permits/library
  // below /permits, also holds its section open.
  const holdsCurrentPage = group.items.some((item) => pathname.startsWith(item.path))
  // The current page outweighs the fold: pressing the heading then still reports the change, but
  // the list closes only after moving elsewhere.
  const open = !folded || holdsCurrentPage
  return (
    <div className={styles.block}>
      {!collapsed && (
        <button
          type="button"
          className={styles.heading}
          aria-expanded={open}
          aria-controls={open ? listId : undefined}
          onClick={onToggle}
        >
          {t(`sections.${group.section}`)}
          <FoldMark />
        </button>
      )}
      {(collapsed || open) && (
        <ul id={listId}>
          {group.items.map(({ id, labelKey, path, icon }) => (
            <NavEntry key={id} to={path} label={t(labelKey)} icon={icon} collapsed={collapsed} />
          ))}
        </ul>
      )}
    </div>
  )
}
