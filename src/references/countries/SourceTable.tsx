/*
 * Shows country sources as a table whose headers and cells follow the reader's language. The
 * columns are built from the translation function and the language, and the rows are shown as the
 * parent has filtered them. Each column but the first also says through onPhone which role it
 * takes in the phone layout.
 */
import type { TFunction } from 'i18next'
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { textIn } from '@/core/translations'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table, type TableColumn } from '@/ui/Table'
import { OutsideLink } from '@/ui/OutsideLink'
import type { CountrySource } from '../referenceLibraryService'
import { countryName } from './countryName'

/**
 * The columns are made by a function because headers and cells need both t and the language, which
 * are known only inside a component.
 */
const columnsFor = (t: TFunction<'references'>, language: string): TableColumn<CountrySource>[] => [
  {
    key: 'sourceName',
    header: t('countrySources.columns.name'),
    // The name itself is the link to the source, so the address needs no column of its own.
    render: ({ sourceName, sourceUrl }) => <OutsideLink address={sourceUrl}>{sourceName}</OutsideLink>,
  },
  {
    key: 'authority',
    header: t('countrySources.columns.authority'),
    onPhone: 'field',
    render: ({ authority, authorityAr }) => textIn(language, authority, authorityAr),
  },
  {
    key: 'countryCode',
    header: t('columns.country'),
    onPhone: 'line',
    // A source without a country is an international one and gets a short label, since countryName
    // needs a code to look up.
    render: ({ countryCode }) =>
      countryCode ? countryName(countryCode, language) : t('countrySources.internationalShort'),
  },
  {
    key: 'sourceType',
    header: t('countrySources.columns.type'),
    onPhone: 'line',
    render: ({ sourceType }) => codeText('references', 'countrySources.type', sourceType),
  },
  {
    key: 'retrievalStatus',
    header: t('countrySources.columns.retrievalStatus'),
    onPhone: 'state',
    // The badge takes the raw status, while the reader sees its translated text.
    render: ({ retrievalStatus }) => (
      <StatusBadge status={retrievalStatus}>
        {codeText('references', 'countrySources.retrievalStatus', retrievalStatus)}
      </StatusBadge>
    ),
  },
  {
    key: 'notes',
    header: t('countrySources.columns.notes'),
    onPhone: 'field',
    // An inactive source is marked here, ahead of its notes, so the cell can hold a badge, a note,
    // both or nothing. The bdi element keeps a note's writing direction from disturbing the badge
    // beside it.
    render: ({ isActive, notes, notesAr }) => (
      <>
        {!isActive && (
          <>
            <StatusBadge status="INACTIVE">{t('countrySources.inactive')}</StatusBadge>{' '}
          </>
        )}
        {notes && <bdi>{textIn(language, notes, notesAr)}</bdi>}
      </>
    ),
  },
]

interface SourceTableProps {
  sources: CountrySource[]
  loading: boolean
  /**
   * Tells an empty list after a failure from one that is truly empty: the first gets a blank
   * message, as the page already shows the error.
   */
  failed: boolean
}

export function SourceTable({ sources, loading, failed }: SourceTableProps) {
  const { t, i18n } = useTranslation('references')
  // The same array is kept until the language or t changes, so typing in the page's search does
  // not hand the table new columns.
  const columns = useMemo(() => columnsFor(t, i18n.language), [t, i18n.language])
  return (
    <Table
      columns={columns}
      data={sources}
      getRowId={({ id }) => id}
      loading={loading}
      emptyMessage={failed ? '' : t('countrySources.empty')}
    />
  )
}
