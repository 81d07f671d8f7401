/*
 * Builds the tree of library files in memory: section, then group, then record, with media files
 * placed directly in their group. buildFileTree goes through the files once, drops those that the
 * search does not match, and finds or creates the nodes on the way down with enter. The labels
 * depend on the language, while the keys are made from stored values where there are any.
 */
import { codeText } from '@/core/codeText'
import { finder } from '@/core/finding'
import { textIn } from '@/core/translations'
import type { LibraryFile } from '@/organisation/attachmentsRepository'
import { sourceFileName } from '../sourceFileName'

/** The sections of the tree, in the order in which they are shown. */
export const LIBRARY_FILE_FAMILIES = [
  'REFERENCES',
  'EQUIPMENT',
  'WORKER',
  'CONTRACTOR',
  'INCIDENT',
  'CORRECTIVE_ACTION',
  'TOOLBOX_TALK',
  'EMERGENCY_PLAN',
  'CHEMICAL',
  'MOC',
  'TASK',
  'MEDIA',
] as const

export interface FileTreeNode {
  /**
   * The path from the section down, such as EQUIPMENT/Cranes/4, which makes it unique in the whole
   * tree and fit to remember which folders are open.
   */
  key: string
  label: string
  children: Map<string, FileTreeNode>
  files: LibraryFile[]
}

const nodeOf = (key: string, label: string): FileTreeNode => ({ key, label, children: new Map(), files: [] })

/**
 * Returns the node under this key or adds it. The label is a function so that it is worked out
 * only for a new node; later files with the same key do not change it.
 */
function enter(parent: Map<string, FileTreeNode>, key: string, label: () => string) {
  const known = parent.get(key)
  if (known) return known
  const added = nodeOf(key, label())
  parent.set(key, added)
  return added
}

/**
 * A dash stands for a missing group just as null or an empty string does.
 */
const hasGroup = ({ group }: LibraryFile) => Boolean(group) && group !== '—'

/** Some groups are codes of the area that the files come from. */
function groupLabel(file: LibraryFile, language: string): string {
  const group = file.group ?? ''
  // Must come first, so that the lookups below are not given an empty code or a dash.
  if (!hasGroup(file)) return codeText('references', 'tree', 'ungrouped')
  if (file.family === 'REFERENCES') return codeText('references', 'type', group)
  if (file.family === 'TASK') return codeText('policies', 'activity', group)
  if (file.family === 'INCIDENT') return codeText('hse', 'class', group)
  return file.family === 'EQUIPMENT' ? textIn(language, group, file.groupAr) : group
}

const recordLabel = ({ record, recordAr }: LibraryFile, language: string) =>
  textIn(language, record, recordAr) || '—'

/** Sorts files into section, group and record; `search` keeps those whose title, record or group holds it. */
export function buildFileTree(files: LibraryFile[], search: string, language: string): FileTreeNode[] {
  const isFound = finder(search)
  const sections = new Map<string, FileTreeNode>()
  for (const file of files) {
    // Worked out before the search, because the record is searched by the name shown in the
    // current language. The group is searched by its stored value, not by its label.
    const record = recordLabel(file, language)
    if (!isFound([file.title, record, file.group])) continue
    const section = enter(sections, file.family, () => codeText('references', 'tree.family', file.family))
    // Uses the stored group, so a change of language does not alter the key. Files without a group
    // share the key ending in a hyphen.
    const groupKey = `${file.family}/${hasGroup(file) ? file.group : '-'}`
    const group = enter(section.children, groupKey, () => groupLabel(file, language))
    const isLoose = file.family === 'MEDIA'
    // Records are told apart by id, so two with the same name stay separate; the name serves as
    // key only where there is no id.
    const holder = isLoose
      ? group
      : enter(group.children, `${groupKey}/${file.recordId || record}`, () => record)
    holder.files.push(file)
  }
  // Puts the sections in the fixed order. A family without files adds nothing, and one that is not
  // in the list is left out.
  return LIBRARY_FILE_FAMILIES.flatMap((family) => sections.get(family) ?? [])
}

/**
 * Counts the files of the node and of everything below it: a section with one group of 2 and one
 * of 1 gives 3.
 */
export const countFiles = ({ files, children }: FileTreeNode): number =>
  files.length + [...children.values()].reduce((sum, child) => sum + countFiles(child), 0)

/** Files of references are known by the name under which they are stored. */
export const fileName = ({ family, path, url, title }: LibraryFile) =>
  family === 'REFERENCES' ? sourceFileName(path || url || title) : title
