/*
 * Lays out emergencies as a table in which reporting, receiving and closing each have a cell with
 * who did it and when. The reports hold ids, and one helper turns these into names for all three
 * cells. It loads nothing itself: reports, names and the loading state come from the parent.
 */
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table, type TableColumn } from '@/ui/Table'
import type { EmergencyReport } from '@/registers/safetyRecordsService'
import { WhoCell } from './WhoCell'

interface EmergencyReportsTableProps {
  reports: EmergencyReport[]
  /** By the ids of who reported, received and closed them. */
  names: Record<string, string>
  isLoading: boolean
}

/** Every emergency, with who took each step. */
export function EmergencyReportsTable(props: EmergencyReportsTableProps) {
  const { reports, names, isLoading } = props
  const { t } = useTranslation('records')
  // A null id is passed on as null, while an id that is not in names becomes a dash. WhoCell can
  // so tell a step without a person from one whose person has no known name.
  const who = (id: string | null, at: string | null) => <WhoCell name={id && (names[id] ?? '—')} at={at} />

  const columns: TableColumn<EmergencyReport>[] = [
    {
      key: 'description',
      header: t('emergency.columns.description'),
      render: ({ description }) => <TranslatedText text={description} />,
    },
    {
      key: 'status',
      header: t('emergency.columns.status'),
      onPhone: 'state',
      render: ({ status }) => <StatusBadge status={status}>{t(`emergency.status.${status}`)}</StatusBadge>,
    },
    {
      key: 'reportedBy',
      header: t('emergency.columns.reportedBy'),
      onPhone: 'field',
      // The creation of the report is the reporting, so its time is createdAt.
      render: ({ reportedBy, createdAt }) => who(reportedBy, createdAt),
    },
    {
      key: 'receivedBy',
      header: t('emergency.columns.receivedBy'),
      onPhone: 'field',
      render: ({ receivedBy, receivedAt }) => who(receivedBy, receivedAt),
    },
    {
      key: 'resolvedBy',
      header: t('emergency.columns.resolvedBy'),
      onPhone: 'field',
      render: ({ resolvedBy, resolvedAt }) => who(resolvedBy, resolvedAt),
    },
  ]
  return (
    <Table
      columns={columns}
      data={reports}
      getRowId={({ id }) => id}
      loading={isLoading}
      emptyMessage={t('emergency.empty')}
    />
  )
}
