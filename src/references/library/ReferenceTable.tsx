/*
 * Turns a choice of column keys into a table of references whose rows lead to the detail page.
 * COLUMNS holds the width, the phone layout and the cell content for each key; ReferenceTable
 * picks the wanted ones, adds translated headers and binds the current language. The caller
 * supplies the rows and the loading state, so the same table can serve different lists.
 */
import type { TFunction } from 'i18next'
import { useMemo, type ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table, type TableColumn } from '@/ui/Table'
import { localizeReference, type ReferenceRecord } from '../referenceLibraryService'
import { countryText, versionText } from './referenceTexts'
import styles from './ReferenceTable.module.css'

interface Column extends Pick<TableColumn<ReferenceRecord>, 'onPhone'> {
  /** The library grows long, and its columns must not move with the rows in sight. */
  width: string
  show: (reference: ReferenceRecord, t: TFunction<['references', 'common']>, language: string) => ReactNode
}

/**
 * The first six widths add up to 100%, and submitted is as wide as status, so it can take that
 * place without upsetting the sum. Using satisfies keeps the exact keys, which lets the columns
 * prop accept existing names only.
 */
const COLUMNS = {
  title: {
    width: '24%',
    show: (reference, _, language) => <TranslatedText text={localizeReference(reference, language).title} />,
  },
  type: { width: '15%', onPhone: 'line', show: ({ referenceType }, t) => t(`type.${referenceType}`) },
  country: { width: '15%', onPhone: 'line', show: countryText },
  scope: {
    width: '13%',
    // The scope is not stored as such: a reference with an organizationId belongs to an
    // organisation, one without it is global.
    show: ({ organizationId }, t) => t(`common:${organizationId ? 'scopeOrganization' : 'scopeGlobal'}`),
  },
  version: { width: '14%', show: versionText },
  status: {
    width: '19%',
    onPhone: 'state',
    show: ({ status }, t) => <StatusBadge status={status}>{t(`status.${status}`)}</StatusBadge>,
  },
  submitted: {
    width: '19%',
    onPhone: 'line',
    // The date shown is updatedAt, the value by which listReviewQueue sorts.
    show: ({ updatedAt }, _, language) => formatShortDate(updatedAt, language),
  },
} satisfies Record<string, Column>

interface ReferenceTableProps {
  columns: readonly (keyof typeof COLUMNS)[]
  references: ReferenceRecord[]
  loading: boolean
  emptyMessage: string
}

/** References to choose from; pressing one opens it. */
export function ReferenceTable({ columns, references, loading, emptyMessage }: ReferenceTableProps) {
  const { t, i18n } = useTranslation(['references', 'common'])
  const navigate = useNavigate()
  // Rebuilt when the columns, the texts or the language change. A caller should pass a constant
  // array, as one written inline would be new on each render. The cast to Column is needed because
  // some entries have no onPhone.
  const shown = useMemo(
    () =>
      columns.map((key) => ({
        key,
        header: t(`columns.${key}`),
        width: COLUMNS[key].width,
        onPhone: (COLUMNS[key] as Column).onPhone,
        render: (reference: ReferenceRecord) => COLUMNS[key].show(reference, t, i18n.language),
      })),
    [columns, t, i18n.language],
  )
  return (
    <div className={styles.table}>
      <Table
        columns={shown}
        data={references}
        getRowId={({ id }) => id}
        loading={loading}
        emptyMessage={emptyMessage}
        onRowClick={({ id }) => navigate(`/references/${id}`)}
      />
    </div>
  )
}
