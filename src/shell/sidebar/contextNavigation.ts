/*
 * Turns the project and site ids of the layout into two groups of menu links. The item lists hold
 * paths relative to the project or site, and the base is put before them only when the groups are
 * built.
 */
import { ClipboardList, Eye, FileCheck, House, type LucideIcon } from 'lucide-react'
import type texts from '@/locales/en'
import type { LayoutState } from '../appLayoutState'

type Shell = typeof texts.shell

interface ContextNavItem {
  id: string
  /**
   * Only keys that exist in the English texts are accepted, so a misspelt label fails the type
   * check.
   */
  labelKey: `items.${keyof Shell['items']}` | `sections.${keyof Shell['sections']}`
  /** Below the project's or site's own path, which an empty one stands for. */
  path: string
  icon: LucideIcon
}

const OVERVIEW: ContextNavItem = { id: 'overview', labelKey: 'sections.overview', path: '', icon: House }
const PERMITS: ContextNavItem = { id: 'permits', labelKey: 'items.permits', path: 'permits', icon: FileCheck }

export const PROJECT_NAV_ITEMS: readonly ContextNavItem[] = [
  OVERVIEW,
  { id: 'tasks', labelKey: 'items.tasks', path: 'tasks', icon: ClipboardList },
  PERMITS,
]

export const SITE_NAV_ITEMS: readonly ContextNavItem[] = [
  OVERVIEW,
  PERMITS,
  { id: 'observations', labelKey: 'items.observations', path: 'observations', icon: Eye },
]

/**
 * With the base /projects/p1, "tasks" becomes /projects/p1/tasks and the empty path becomes
 * /projects/p1 itself. That one must be exact, or the overview would be lit on every page below
 * it.
 */
const entriesBelow = (base: string, items: readonly ContextNavItem[]) =>
  items.map((item) => ({
    ...item,
    path: item.path ? `${base}/${item.path}` : base,
    exact: item.path === '' || item.id === 'permits',
  }))

/** The pages of the project, and of the site, that the current path names. */
export function contextNavigation({
  activeProjectId: project,
  activeSiteId: site,
}: Pick<LayoutState, 'activeProjectId' | 'activeSiteId'>) {
  // Both groups are returned in any case; one whose id is missing has no items, and the menu then
  // leaves it out.
  const base = `/projects/${project}`
  return [
    { heading: 'thisProject', items: project ? entriesBelow(base, PROJECT_NAV_ITEMS) : [] },
    { heading: 'thisSite', items: site ? entriesBelow(`${base}/sites/${site}`, SITE_NAV_ITEMS) : [] },
  ] as const
}
