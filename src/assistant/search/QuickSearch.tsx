/*
 * Shows one list of rows for the typed text and lets arrow keys, Enter and mouse act on it while
 * the focus stays in the input. The trimmed text goes to `useRecordHits`, whose hits go with it
 * into `useSearchRows`; every way of choosing a row ends in `open`. Pages and help follow the text
 * at once, but records arrive later, so an Enter on a record left from earlier words is kept in a
 * ref and carried out by an effect once the search has settled.
 */
import { BookOpen, FileText, LayoutGrid, Search, Sparkles } from 'lucide-react'
import { Fragment, useEffect, useRef, useState, type KeyboardEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { TranslatedText } from '@/core/TranslatedText'
import { IconButton } from '@/ui/IconButton'
import { Overlay } from '@/ui/Overlay'
import { EmergencyButton } from '../EmergencyButton'
import styles from './QuickSearch.module.css'
import { useRecordHits } from './useRecordHits'
import { useSearchRows, type SearchRow } from './useSearchRows'

/**
 * Keyed by the group of a row, so a new group in `SearchRow` needs an icon here.
 */
const ICONS = { pages: LayoutGrid, help: BookOpen, records: FileText, ask: Sparkles }

interface QuickSearchProps {
  onClose: () => void
  /** Hands the query to the assistant. */
  onAsk: (query: string) => void
  onEmergency: () => void
}

/** Finds pages, help and records by what is typed, and hands the rest to the assistant. */
export function QuickSearch({ onClose, onAsk, onEmergency }: QuickSearchProps) {
  const { t } = useTranslation(['assistant', 'common'])
  const navigate = useNavigate()
  const [text, setText] = useState('')
  const query = text.trim()
  const { hits, isSearching } = useRecordHits(query)
  // Empty for an empty query, otherwise ending with the 'ask' row. Rows of a group must stand
  // together, because a heading is drawn wherever the group differs from that of the row before.
  const rows = useSearchRows(query, hits)
  // `place` counts only while the list has the `of` rows it had when chosen. Chosen as 3 of 6, it
  // falls back to 0 when the list grows to 8. `by` keeps the query of that moment, which tells a
  // choice made under the present words from an older one.
  const [active, setActive] = useState({ place: 0, of: 0, by: '' })
  const place = active.of === rows.length ? active.place : 0
  const choose = (chosen: number) => setActive({ place: chosen, of: rows.length, by: query })
  // What Enter was pressed for before its answer came.
  const awaited = useRef('')

  // A row without `to` is the one for the assistant. A help row also hands its topic to the help
  // page through the navigation state.
  function open({ to, topic }: SearchRow) {
    onClose()
    if (to) void navigate(to, { state: { search: topic } })
    else onAsk(query)
  }

  // Without a dependency list this runs after every render, and the guards let it through once the
  // answer to the awaited query is in. The ref is emptied before opening, so one Enter opens one
  // row. If the answer holds no records and nothing else matches, the first row is the assistant's
  // and the query goes there.
  useEffect(() => {
    if (!awaited.current || awaited.current !== query || isSearching || !rows[place]) return
    awaited.current = ''
    open(rows[place])
  })

  function handleKey(event: KeyboardEvent) {
    // Undefined for any other key. The sum is clamped, so the highlight stops at both ends instead
    // of going round: in a list of 4, down from place 3 stays at 3.
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key]
    if (step) {
      event.preventDefault()
      choose(Math.max(0, Math.min(rows.length - 1, place + step)))
    }
    // While a word is composed, Enter ends the word.
    if (event.key === 'Enter' && !event.nativeEvent.isComposing && rows[place]) {
      event.preventDefault()
      // It may belong to the words before, and stands first only because nothing else does yet.
      const isLeftOver = isSearching && rows[place].group === 'records' && active.by !== query
      // Only records can be left over, as pages and help are worked out from the present query. A
      // record that was pointed at or reached by arrow under the present words opens at once, even
      // during a search.
      if (isLeftOver) awaited.current = query
      else open(rows[place])
    }
  }

  // One row means that the assistant's stands alone. A single letter is left out, since no records
  // are sought for it and another remark asks for more.
  const isNothingFound = !isSearching && rows.length === 1 && query.length > 1
  const state = (isSearching && t('search.searching')) || (isNothingFound && t('search.none'))
  return (
    <Overlay label={t('search.title')} place="top" onClose={onClose}>
      <EmergencyButton onPress={onEmergency} />
      <div className={styles.head}>
        <Search size={20} aria-hidden className={styles.sign} />
        <input
          // The reason to open the dialog.
          autoFocus
          role="combobox"
          aria-expanded={rows.length > 0}
          aria-controls="quick-search-results"
          aria-activedescendant={rows[place] && `quick-search-${place}`}
          aria-label={t('search.placeholder')}
          placeholder={t('search.placeholder')}
          enterKeyHint="go"
          autoComplete="off"
          className={styles.input}
          value={text}
          onChange={({ target }) => {
            setText(target.value)
            // Typing withdraws a waiting Enter. Otherwise going on to other words and back again
            // would open a row unasked.
            awaited.current = ''
          }}
          onKeyDown={handleKey}
        />
        <IconButton small label={t('common:actions.close')} onClick={onClose}>
          ×
        </IconButton>
      </div>
      <div id="quick-search-results" role="listbox" aria-label={t('search.title')} className={styles.results}>
        {query.length === 1 && <p className={styles.remark}>{t('search.typeMore')}</p>}
        {rows.map((row, at) => (
          <Fragment key={at}>
            {row.group !== 'ask' && row.group !== rows[at - 1]?.group && (
              <p role="presentation" className={styles.heading}>
                {t(`search.group.${row.group}`)}
              </p>
            )}
            {row.group === 'ask' && state && (
              <p role="status" className={styles.remark}>
                {state}
              </p>
            )}
            <Row
              row={row}
              id={`quick-search-${at}`}
              isActive={at === place}
              onPoint={() => choose(at)}
              onOpen={() => open(row)}
            />
          </Fragment>
        ))}
      </div>
      <p className={styles.hint}>{t('search.hint')}</p>
    </Overlay>
  )
}

interface RowProps {
  row: SearchRow
  /**
   * Must have the form that the input's aria-activedescendant names, or a screen reader loses the
   * active row.
   */
  id: string
  isActive: boolean
  onPoint: () => void
  onOpen: () => void
}

// The text box keeps the focus and its keys; the list only shows where they are.
function Row({ row: { group, label, detail }, id, isActive, onPoint, onOpen }: RowProps) {
  const Icon = ICONS[group]
  const row = useRef<HTMLButtonElement>(null)
  // With 'nearest' the list scrolls only as far as the row needs, and not at all when it is in
  // full view.
  useEffect(() => {
    if (isActive) row.current?.scrollIntoView({ block: 'nearest' })
  }, [isActive])
  return (
    <button
      ref={row}
      id={id}
      type="button"
      role="option"
      tabIndex={-1}
      aria-selected={isActive}
      className={`${styles.row} ${group === 'ask' ? styles.ask : ''}`}
      onMouseMove={onPoint}
      onClick={onOpen}
    >
      <Icon size={18} aria-hidden className={styles.sign} />
      <span className={styles.texts}>
        {group === 'records' ? <TranslatedText text={label} /> : <bdi>{label}</bdi>}
        {detail && (
          <small>
            <bdi>{detail}</bdi>
          </small>
        )}
      </span>
    </button>
  )
}
