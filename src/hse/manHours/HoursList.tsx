/*
 * Lists man-hours in a table, either those waiting for a decision or all of them, and lets the
 * waiting ones be ticked and decided on together. Ticks live here as keys made by asRead; on each
 * render they are matched against the pending entries, and the matches go to ReviewBar. The parent
 * owns the loaded hours and the view. Doubts in the hours column are worked out against every
 * loaded entry, not just those shown.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatNumber } from '@/core/formatNumber'
import { formatShortDate } from '@/core/formatShortDate'
import type { useLoaded } from '@/core/useLoaded'
import { projectName } from '@/organisation/projectsRepository'
import { Card } from '@/ui/Card'
import { Choice } from '@/ui/Choice'
import { DotLine } from '@/ui/DotLine'
import { FromTo } from '@/ui/FromTo'
import { NotLoaded } from '@/ui/NotLoaded'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table, type TableColumn } from '@/ui/Table'
import type { ManHoursRecord } from '../manHoursRecords'
import styles from './manHours.module.css'
import { HoursDoubts } from './HoursDoubts'
import type { ManHoursPart } from './manHoursPart'
import { ReviewBar } from './ReviewBar'

/**
 * The badge names its looks after other statuses, so each review status borrows one; the words
 * shown come from the translation instead.
 */
const BADGES = { ACCEPTED: 'APPROVED', REJECTED: 'EXPIRED', PENDING_REVIEW: 'PENDING' } as const

export type HoursView = 'PENDING_REVIEW' | 'ALL'

interface HoursListProps extends ManHoursPart {
  hours: ReturnType<typeof useLoaded<ManHoursRecord[]>>
  view: HoursView
  onView: (view: HoursView) => void
}

/** An entry as it was read: once it is changed, it is no longer the one that somebody chose. */
const asRead = ({ id, seen }: ManHoursRecord) => id + JSON.stringify(seen)

/** Every entry of hours; those that wait can be decided on together. */
export function HoursList({ hours, view, onView, ...part }: HoursListProps) {
  const { t, i18n } = useTranslation('hsePages')
  // Holds keys of asRead, not ids. When a reload brings an entry with another seen, its old key
  // matches nothing: the box is unticked and the entry is no longer among the chosen, so nobody
  // decides on content they have not read.
  const [chosen, choose] = useState<ReadonlySet<string>>(new Set())
  // Empty until the first answer arrives; the table tells the two apart by hasAnswered.
  const known = hours.value ?? []
  // Taken from all known entries, so the count in the filter's label stays right in either view.
  const pending = known.filter(({ status }) => status === 'PENDING_REVIEW')
  const shown = view === 'ALL' ? known : pending
  const day = (date: string) => formatShortDate(date, i18n.language)
  const projectOf = ({ projectId }: ManHoursRecord) => {
    // Hours without a project, and those whose project is not in the list, both get a dash.
    const project = part.projects.find(({ id }) => id === projectId)
    return project ? projectName(project) : '—'
  }
  const number = (value: number | null) => formatNumber(value, i18n.language)

  // Built anew on each render, as the cells read the current ticks, known entries and language.
  const columns: TableColumn<ManHoursRecord>[] = [
    {
      key: 'date',
      header: t('manHours.date'),
      // The label wraps the dates, so a click on them ticks the box as well. Entries already
      // decided on have no box. The box's own name joins day, project and crew, so that a screen
      // reader can tell the rows apart.
      render: (entry) => (
        <label dir={i18n.dir()} className={styles.choice}>
          {entry.status === 'PENDING_REVIEW' && (
            <input
              type="checkbox"
              aria-label={[
                t('manHours.select'),
                day(entry.workDate),
                projectOf(entry),
                entry.contractorName ?? t(`manHours.${entry.workforce}`),
              ].join(' · ')}
              checked={chosen.has(asRead(entry))}
              onChange={({ target }) =>
                choose((before) => {
                  // A copy, because React skips the render when it gets the same set back.
                  // Starting from before keeps quick ticks in a row from overwriting each other.
                  const after = new Set(before)
                  if (target.checked) after.add(asRead(entry))
                  else after.delete(asRead(entry))
                  return after
                })
              }
            />
          )}
          <FromTo from={day(entry.workDate)} to={entry.periodEnd && day(entry.periodEnd)} />
        </label>
      ),
    },
    {
      key: 'project',
      header: t('manHours.project'),
      onPhone: 'field',
      render: (entry) => (
        <DotLine>
          {projectOf(entry)}
          {entry.timeSiteName}
        </DotLine>
      ),
    },
    {
      key: 'workforce',
      header: t('manHours.workforce'),
      onPhone: 'field',
      render: ({ workforce, contractorName }) => (
        <DotLine>
          {t(`manHours.${workforce}`)}
          {contractorName}
        </DotLine>
      ),
    },
    {
      key: 'headcount',
      header: t('manHours.headcount'),
      onPhone: 'field',
      render: ({ headcount }) => number(headcount),
    },
    {
      key: 'hours',
      header: t('manHours.hours'),
      onPhone: 'field',
      // Gets known rather than shown: a pending entry may double an accepted one, which the
      // pending view hides.
      render: (entry) => (
        <>
          {number(entry.hours)}
          <HoursDoubts entry={entry} known={known} />
        </>
      ),
    },
    {
      key: 'source',
      header: t('manHours.source'),
      onPhone: 'field',
      render: ({ source }) => t(`manHours.src.${source}`),
    },
    {
      key: 'status',
      header: t('manHours.status'),
      onPhone: 'state',
      render: ({ status }) => <StatusBadge status={BADGES[status]}>{t(`manHours.st.${status}`)}</StatusBadge>,
    },
    { key: 'note', header: t('manHours.note'), onPhone: 'field', render: ({ note }) => note },
  ]

  // The failure takes the table's place only when there is nothing to show; if a later reload
  // fails, the entries already loaded stay. After a review the ticks are emptied, and choosing all
  // replaces them with the pending entries as they are now.
  return (
    <Card title={t('manHours.listTitle')}>
      <div className={styles.part}>
        <Choice
          label={t('manHours.listTitle')}
          options={[
            {
              value: 'PENDING_REVIEW',
              label: t('manHours.pendingFilter', { count: pending.length }),
              tone: 'neutral',
            },
            { value: 'ALL', label: t('manHours.allFilter'), tone: 'neutral' },
          ]}
          value={view}
          onChange={onView}
        />
        {view === 'PENDING_REVIEW' && pending.length > 0 && (
          <ReviewBar
            {...part}
            chosen={pending.filter((entry) => chosen.has(asRead(entry)))}
            onChooseAll={() => choose(new Set(pending.map(asRead)))}
            onReviewed={() => choose(new Set())}
          />
        )}
        {hours.failure && !hours.value ? (
          <NotLoaded onTryAgain={hours.reload}>{t('loadError')}</NotLoaded>
        ) : (
          <Table
            columns={columns}
            data={shown}
            getRowId={({ id }) => id}
            loading={!hours.hasAnswered}
            emptyMessage={t('manHours.empty')}
          />
        )}
      </div>
    </Card>
  )
}
