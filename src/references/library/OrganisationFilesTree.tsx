/*
 * Loads the files of the whole organisation and shows them as a searchable tree. The loaded list,
 * the search text and the language go into buildFileTree, and its sections are drawn by
 * FileTreeBranch. This component holds the search and the set of open folders, and opens a file
 * when its line is pressed.
 */
import { useDeferredValue, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { openWhenReady } from '@/core/openWhenReady'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { dateLocaleFor } from '@/core/translations'
import { attachmentsRepository, type LibraryFile } from '@/organisation/attachmentsRepository'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { TextField } from '@/ui/TextField'
import { buildFileTree } from './fileTree'
import styles from './FileTree.module.css'
import { FileTreeBranch } from './FileTreeBranch'

/** Every file that was added anywhere in the application and that this person may open. */
export function OrganisationFilesTree() {
  const { t, i18n } = useTranslation(['references', 'policies'])
  const { value, failure, loading } = useLoaded(() => attachmentsRepository.library(), [i18n.language])
  const { run, error } = useAction()
  // Making Intl objects is costly, so one pair serves all branches until the language changes.
  const formats = useMemo(
    () => ({
      order: new Intl.Collator(i18n.language),
      dates: new Intl.DateTimeFormat(dateLocaleFor(i18n.language)),
    }),
    [i18n.language],
  )
  const [search, setSearch] = useState('')
  // Holds node keys. While a search is active every folder counts as open whatever is in here, and
  // the set applies again once the search is cleared.
  const [openKeys, setOpenKeys] = useState<ReadonlySet<string>>(new Set())
  // Gives the same empty array on each render while nothing has loaded; a new one each time would
  // make the tree be built again.
  const files = useMemo(() => value ?? [], [value])
  /** Lags behind the typing, which thousands of files would hold up. */
  const query = useDeferredValue(search)
  const sections = useMemo(() => buildFileTree(files, query, i18n.language), [files, query, i18n.language])

  // Builds a new set, since React would not notice a change inside the old one: with A and B open,
  // toggling A gives B alone, and toggling it again gives B and A.
  const toggle = (key: string) =>
    setOpenKeys((keys) => new Set(keys.has(key) ? [...keys].filter((open) => open !== key) : [...keys, key]))

  // A file with a url is opened by that, otherwise by its path. The action carries the file's id,
  // and its error is shown above the tree.
  const open = ({ id, url, path, fileKind, bucket }: LibraryFile) =>
    run(id, () => openWhenReady(() => attachmentsRepository.openUrl(url || path || '', fileKind, bucket)))

  return (
    <>
      <ErrorMessage>{error || failure}</ErrorMessage>
      <Note>{t('tree.intro', { count: files.length })}</Note>
      <TextField
        name="fileSearch"
        label={t('tree.search')}
        value={search}
        onChange={({ target }) => setSearch(target.value)}
      />
      {loading && !value && <LoadingState />}
      {!loading && sections.length === 0 && <Note>{t('tree.empty')}</Note>}
      <ul className={styles.branches}>
        {sections.map((section) => (
          <FileTreeBranch
            key={section.key}
            node={section}
            isOpen={(key) => query.trim() !== '' || openKeys.has(key)}
            onToggle={toggle}
            onOpen={(file) => void open(file)}
            {...formats}
          />
        ))}
      </ul>
    </>
  )
}
