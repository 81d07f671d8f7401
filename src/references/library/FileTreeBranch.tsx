/*
 * Draws one folder of the file tree and, while it is open, the folders and files inside it by
 * calling itself for each child. Which folders are open is decided by the caller through isOpen
 * and onToggle, both of which work with the node's key. A closed folder renders nothing below its
 * own button, which keeps a tree of thousands of files light.
 */
import { FileText, Folder, FolderOpen, Image, Link } from 'lucide-react'
import type { LibraryFile } from '@/organisation/attachmentsRepository'
import { FoldMark } from '@/ui/FoldMark'
import { LinkButton } from '@/ui/LinkButton'
import { countFiles, fileName, type FileTreeNode } from './fileTree'
import styles from './FileTree.module.css'

interface FileTreeBranchProps {
  node: FileTreeNode
  isOpen: (key: string) => boolean
  onToggle: (key: string) => void
  onOpen: (file: LibraryFile) => void
  /** Made once for all branches, of which there can be thousands. */
  order: Intl.Collator
  dates: Intl.DateTimeFormat
}

/**
 * Everything except node is gathered in tree and passed down unchanged, so all levels share the
 * same callbacks and formatters.
 */
export function FileTreeBranch({ node, ...tree }: FileTreeBranchProps) {
  const isOpen = tree.isOpen(node.key)
  // The map keeps the order in which files arrived, so the labels are sorted here by the rules of
  // the language. Files keep the order they have in the node.
  const children = [...node.children.values()].toSorted((one, other) =>
    tree.order.compare(one.label, other.label),
  )
  return (
    <li>
      <button
        type="button"
        className={styles.node}
        aria-expanded={isOpen}
        onClick={() => tree.onToggle(node.key)}
      >
        <FoldMark />
        {isOpen ? <FolderOpen size={16} aria-hidden /> : <Folder size={16} aria-hidden />}
        <bdi>{node.label}</bdi>
        <span className={styles.secondary}>({countFiles(node)})</span>
      </button>
      {isOpen && (
        <ul className={styles.branches}>
          {children.map((child) => (
            <FileTreeBranch key={child.key} node={child} {...tree} />
          ))}
          {node.files.map((file) => (
            <FileLine key={file.id} file={file} {...tree} />
          ))}
        </ul>
      )}
    </li>
  )
}

const ICONS = { LINK: Link, PHOTO: Image, DOCUMENT: FileText }

interface FileLineProps extends Pick<FileTreeBranchProps, 'onOpen' | 'dates'> {
  file: LibraryFile
}

function FileLine({ file, onOpen, dates }: FileLineProps) {
  // A kind without an icon of its own gets the document icon.
  const Icon = ICONS[file.fileKind] ?? FileText
  // A missing date stays empty and is filtered out below together with a missing name, so no
  // separator is left standing alone.
  const added = file.at && dates.format(new Date(file.at))
  return (
    <li className={styles.file}>
      <Icon size={16} aria-hidden />
      <LinkButton onClick={() => onOpen(file)}>
        <bdi>{fileName(file)}</bdi>
      </LinkButton>
      <span className={styles.secondary}>{[file.by, added].filter(Boolean).join(' · ')}</span>
    </li>
  )
}
