/*
 * Shows the user guide as folding sections with a search field above them. The search text decides
 * everything else: which sections filterSections leaves, whether they start open and whether the
 * list of contents is shown. It can be handed over in the router's state by the page that links
 * here.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { Card } from '@/ui/Card'
import { EmptyState } from '@/ui/EmptyState'
import { Fold } from '@/ui/Fold'
import { openFold } from '@/ui/openFold'
import { PageLayout } from '@/ui/PageLayout'
import { SearchField } from '@/ui/SearchField'
import styles from './HelpPage.module.css'
import { filterSections, helpSections } from './help/helpSections'

/** The user guide. Who comes from a search finds what was searched for. */
export function HelpPage() {
  const { t } = useTranslation('help')
  const { state } = useLocation() as { state: { search?: string } | null }
  // The handed-over text is read on the first render only; afterwards the field alone decides.
  const [search, setSearch] = useState(state?.search ?? '')
  // Spaces alone do not count as a search.
  const isSearching = search.trim() !== ''
  const sections = helpSections(t)
  const found = filterSections(sections, search)
  // The contents list all sections, so they are hidden during a search, when some of their targets
  // may be gone. Their buttons find a section by 'help-' and its id, which must match the id of
  // the Fold. A Fold's key changes from 'admin false' to 'admin true' when a search begins, so
  // React builds it anew and startsOpen applies again; further typing keeps the key, and with it
  // what the reader has folded.
  return (
    <PageLayout title={t('title')}>
      <Card title={t('intro.title')}>
        <p className={styles.text}>{t('intro.body')}</p>
      </Card>
      <SearchField label={t('searchPlaceholder')} value={search} onChange={setSearch} />
      {!isSearching && (
        <nav aria-label={t('contents')} className={styles.contents}>
          {sections.map(({ id, title }) => (
            <button key={id} type="button" onClick={() => openFold(`help-${id}`)}>
              {title}
            </button>
          ))}
        </nav>
      )}
      {found.length === 0 && <EmptyState message={t('noResults')} />}
      {found.map(({ id, title, items }) => (
        <Fold
          // What a search finds is open; afterwards the guide is folded again.
          key={`${id} ${isSearching}`}
          id={`help-${id}`}
          heading="h2"
          title={title}
          startsOpen={isSearching || id === 'start'}
        >
          <dl className={styles.topics}>
            {items.map(({ name, body }) => (
              <div key={name}>
                <dt>{name}</dt>
                <dd>{body}</dd>
              </div>
            ))}
          </dl>
        </Fold>
      ))}
      <Card title={t('contact.title')}>
        <p className={styles.text}>{t('contact.body')}</p>
      </Card>
    </PageLayout>
  )
}
