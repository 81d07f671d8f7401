/*
 * Lists the people of one attendance answer, with their site, first arrival, last departure and
 * whether they are there now. The loading is done by the caller, who hands in the whole result of
 * `useLoaded`; this card only chooses between the failure message, the loading table and the
 * filled one.
 */
import { useTranslation } from 'react-i18next'
import { dateLocaleFor } from '@/core/translations'
import type { useLoaded } from '@/core/useLoaded'
import { Card } from '@/ui/Card'
import { NotLoaded } from '@/ui/NotLoaded'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table, type TableColumn } from '@/ui/Table'
import type { OnSitePerson } from '../timeLinkRepository'

interface OnSiteCardProps {
  attendance: ReturnType<typeof useLoaded<{ people: OnSitePerson[] } | null>>
}

export function OnSiteCard({ attendance: { value, failure, hasAnswered, reload } }: OnSiteCardProps) {
  const { t, i18n } = useTranslation('timeLink')
  // The answer itself may be null, which shows as an empty table.
  const people = value?.people ?? []
  // Takes the hour and minute in the browser's own time zone; a missing time becomes a dash.
  const timeOf = (at: string | null) =>
    at
      ? new Date(at).toLocaleTimeString(dateLocaleFor(i18n.language), { hour: '2-digit', minute: '2-digit' })
      : '—'

  const columns: TableColumn<OnSitePerson>[] = [
    { key: 'name', header: t('onSite.name'), width: '27%', render: ({ name }) => name },
    {
      key: 'type',
      header: t('onSite.type'),
      width: '15%',
      onPhone: 'line',
      // The key is built from the value, so each worker type needs its own entry under
      // onSite.types.
      render: ({ workerType }) => t(`onSite.types.${workerType}`),
    },
    {
      key: 'site',
      header: t('onSite.site'),
      width: '20%',
      onPhone: 'line',
      // An empty name gets the dash as well as null, hence `||` and not `??`.
      render: ({ site }) => site || '—',
    },
    {
      key: 'in',
      header: t('onSite.in'),
      width: '11%',
      onPhone: 'field',
      render: ({ firstIn }) => timeOf(firstIn),
    },
    {
      key: 'out',
      header: t('onSite.out'),
      width: '11%',
      onPhone: 'field',
      render: ({ lastOut }) => timeOf(lastOut),
    },
    {
      key: 'now',
      header: '',
      width: '16%',
      onPhone: 'state',
      render: ({ onSiteNow }) => onSiteNow && <StatusBadge status="ACTIVE">{t('onSite.now')}</StatusBadge>,
    },
  ]

  // Only a failure with nothing to show replaces the card. If an earlier answer is still held, its
  // rows stay.
  if (failure && !value) return <NotLoaded onTryAgain={reload}>{t('onSite.notLoaded')}</NotLoaded>
  // The title counts those on site now, not the rows: five rows with three present give 3. A
  // person can have a row for each site, so the row id needs both parts, and as a JSON array two
  // different pairs can't run together into the same id.
  return (
    <Card title={t('onSite.title', { count: people.filter(({ onSiteNow }) => onSiteNow).length })}>
      <Table
        columns={columns}
        data={people}
        getRowId={({ personKey, site }) => JSON.stringify([personKey, site])}
        loading={!hasAnswered}
        emptyMessage={t('onSite.none')}
      />
    </Card>
  )
}
