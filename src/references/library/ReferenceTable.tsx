import type { TFunction } from 'i18next'
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { formatShortDate } from '@/core/formatShortDate'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table, type TableColumn } from '@/ui/Table'
import { localizeReference, type ReferenceRecord } from '../referenceLibraryService'
import { countryText, versionText } from './referenceTexts'
import styles from './ReferenceTable.module.css'

const COLUMNS = {
  title: (reference, _, language) => localizeReference(reference, language).title,
  type: ({ referenceType }, t) => t(`type.${referenceType}`),
  country: countryText,
  scope: ({ organizationId }, t) => t(`common:${organizationId ? 'scopeOrganization' : 'scopeGlobal'}`),
  version: versionText,
  status: ({ status }, t) => <StatusBadge status={status}>{t(`status.${status}`)}</StatusBadge>,
  submitted: ({ updatedAt }, _, language) => formatShortDate(updatedAt, language),
} satisfies Record<
  string,
  (
    reference: ReferenceRecord,
    t: TFunction<['references', 'common']>,
    language: string,
  ) => ReturnType<TableColumn<ReferenceRecord>['render']>
>

/** The library grows long, and its columns must not move with the rows in sight. */
const WIDTHS: Record<keyof typeof COLUMNS, string> = {
  title: '24%',
  type: '15%',
  country: '15%',
  scope: '13%',
  version: '14%',
  status: '19%',
  submitted: '19%',
}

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
  const shown = useMemo(
    () =>
      columns.map((key) => ({
        key,
        header: t(`columns.${key}`),
        width: WIDTHS[key],
        render: (reference: ReferenceRecord) => COLUMNS[key](reference, t, i18n.language),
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
