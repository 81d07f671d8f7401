/*
 * Puts the whole menu together: first the sections that the profile may see, then the links of the
 * open project and site. The folds are held here for all sections, keyed by section, and handed
 * down to each block with its own toggle.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { useAppLayout } from '../appLayoutState'
import { ContextBlock } from './ContextBlock'
import { contextNavigation } from './contextNavigation'
import { navigationFor } from './navigationGroups'
import { NavSectionBlock } from './NavSectionBlock'
import styles from './Sidebar.module.css'
import { useFoldedSections } from './useFoldedSections'

export function SidebarNavigation({ collapsed }: { collapsed: boolean }) {
  const { t } = useTranslation('shell')
  const { profile } = useAuth()
  const layout = useAppLayout()
  // Only sections that were folded need an entry; one that is missing counts as open.
  const { folded, toggleFolded } = useFoldedSections()
  return (
    <nav className={styles.navigation} aria-label={t('navigationLabel')}>
      {navigationFor(profile).map((group) => (
        <NavSectionBlock
          key={group.section}
          group={group}
          collapsed={collapsed}
          folded={folded[group.section] ?? false}
          onToggle={() => toggleFolded(group.section)}
        />
      ))}
      {contextNavigation(layout).map(
        (group) =>
          group.items.length > 0 && <ContextBlock key={group.heading} group={group} collapsed={collapsed} />,
      )}
    </nav>
  )
}
