/*
 * Filters the menu entries by the person's role and sorts them into sections for the sidebar.
 */
import type { UserProfile } from '@/core/currentUserService'
import { isPermitsOnlyRole, PERMITS_ONLY_PATHS } from '@/core/roles'
import { NAV_ITEMS, NAV_SECTION_ORDER, type NavItem, type NavSection } from '../navigation'

export interface NavGroup {
  section: NavSection
  items: NavItem[]
}

function visibleItems(profile: UserProfile | null) {
  // Without a profile the role is empty and nobody is the owner, so entries for owners stay hidden
  // while those barred to named roles show.
  const { isOwner = false, roleKey = '' } = profile ?? {}
  const permitsOnly = isPermitsOnlyRole(roleKey, isOwner)
  return NAV_ITEMS.filter(
    ({ path, ownerOnly, hiddenForRoles }) =>
      (isOwner || !(ownerOnly || hiddenForRoles?.includes(roleKey))) &&
      (!permitsOnly || PERMITS_ONLY_PATHS.includes(path)),
  )
}

/** What this person may open, section by section; a section without entries is left out. */
export function navigationFor(profile: UserProfile | null): NavGroup[] {
  // Filtered once for all sections; within each, the entries keep their order from NAV_ITEMS.
  const items = visibleItems(profile)
  return NAV_SECTION_ORDER.map((section) => ({
    section,
    items: items.filter((item) => item.section === section),
  })).filter((group) => group.items.length > 0)
}
