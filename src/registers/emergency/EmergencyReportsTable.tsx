/*
 * Lays emergency reports out as a table, with what happened, how each stands, who took which step
 * and when, and the buttons that move it on. It keeps no state of its own and sends nothing: a
 * press goes up through `onStatus`, and `busy` comes back down to mark the row that waits.
 */
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { Button } from '@/ui/Button'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table, type TableColumn } from '@/ui/Table'
import type { EmergencyReport } from '../safetyRecordsService'
import styles from './emergency.module.css'
import { WhoCell } from './WhoCell'

interface EmergencyReportsTableProps {
  reports: EmergencyReport[]
  /** By the ids of who reported, received and closed them. */
  names: Record<string, string>
  isLoading: boolean
  /** The report whose status is being changed. */
  busy: string | null
  /**
   * Gets the report's id and the status asked for. The change itself is the parent's work, as is
   * keeping `busy` up to date meanwhile.
   */
  onStatus: (id: string, status: 'ACKNOWLEDGED' | 'RESOLVED') => void
}

export function EmergencyReportsTable(props: EmergencyReportsTableProps) {
  const { reports, names, isLoading, busy, onStatus } = props
  const { t } = useTranslation('records')
  // A null id stays null, and `WhoCell` then shows a bare dash without a time. An id that `names`
  // does not know becomes a dash too, but passes as a name, so the time of the step still appears
  // beside it.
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
      // The same code goes to the badge and picks its words, so a new status needs a text under
      // `emergency.status`.
      render: ({ status }) => <StatusBadge status={status}>{t(`emergency.status.${status}`)}</StatusBadge>,
    },
    {
      key: 'reportedBy',
      header: t('emergency.columns.reportedBy'),
      render: ({ reportedBy, createdAt }) => who(reportedBy, createdAt),
    },
    {
      key: 'receivedBy',
      header: t('emergency.columns.receivedBy'),
      render: ({ receivedBy, receivedAt }) => who(receivedBy, receivedAt),
    },
    {
      key: 'resolvedBy',
      header: t('emergency.columns.resolvedBy'),
      render: ({ resolvedBy, resolvedAt }) => who(resolvedBy, resolvedAt),
    },
    {
      key: 'actions',
      header: '',
      // An OPEN report gets both buttons, so it can be resolved without having been acknowledged;
      // one that is acknowledged gets only the second, and a resolved one none. `busy` names the
      // report and not the step, which is why both buttons of a row show as loading together.
      render: ({ id, status }) =>
        status !== 'RESOLVED' && (
          <div className={styles.actions}>
            {status === 'OPEN' && (
              <Button size="sm" loading={busy === id} onClick={() => onStatus(id, 'ACKNOWLEDGED')}>
                {t('emergency.acknowledgeAction')}
              </Button>
            )}
            <Button size="sm" variant="ghost" loading={busy === id} onClick={() => onStatus(id, 'RESOLVED')}>
              {t('emergency.resolveAction')}
            </Button>
          </div>
        ),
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
