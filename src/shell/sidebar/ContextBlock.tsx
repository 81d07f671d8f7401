/*
 * Draws one group of links for the project or site that is open. Its heading goes when the sidebar
 * is reduced to icons, and unlike the main sections it cannot be folded.
 */
import { useTranslation } from 'react-i18next'
import type { contextNavigation } from './contextNavigation'
import { NavEntry } from './NavEntry'
import styles from './Sidebar.module.css'

interface ContextBlockProps {
  /**
   * Taken from what contextNavigation returns, so headings and label keys stay literal types that
   * the translations can be checked against.
   */
  group: ReturnType<typeof contextNavigation>[number]
  collapsed: boolean
}

export function ContextBlock({ group, collapsed }: ContextBlockProps) {
  const { t } = useTranslation('shell')
  return (
    <div className={styles.block}>
      {!collapsed && <p className={styles.heading}>{t(`sections.${group.heading}`)}</p>}
      <ul>
        {group.items.map(({ id, labelKey, path, icon, exact }) => (
          <NavEntry key={id} to={path} label={t(labelKey)} icon={icon} collapsed={collapsed} exact={exact} />
        ))}
      </ul>
    </div>
  )
}
