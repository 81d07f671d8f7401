/*
 * Shows the register of changes with clickable figures that also narrow the list. `VIEWS` holds
 * one test per view, and the chosen view, the tiles and the list all go through it. `useRegister`
 * holds the records and supplies the form, entries and actions. The supporting lists are loaded
 * beside it, gathered in `lists` and spread into both the editor and the details.
 */
import { CalendarClock, CalendarX, FilePen, Hourglass } from 'lucide-react'
import { RegisterReportButtons } from '@/organisation/RegisterReportButtons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { formatShortDate } from '@/core/formatShortDate'
import { RegisterPage } from '@/core/RegisterPage'
import { canWriteRecords } from '@/core/roles'
import { ok } from '@/core/serviceResult'
import { TranslatedText } from '@/core/TranslatedText'
import { useFocusedRecord } from '@/core/useFocusedRecord'
import { useLoaded } from '@/core/useLoaded'
import { useRegister } from '@/core/useRegister'
import { governanceRepository } from '@/organisation/governanceRepository'
import { todayIsoDate, useOrgLists } from '@/organisation/useOrgLists'
import { safetyRecordsService } from '@/registers/safetyRecordsService'
import { Choice } from '@/ui/Choice'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { RecordEntry } from '@/ui/RecordEntry'
import { Tile } from '@/ui/Tile'
import { TileBand } from '@/ui/TileBand'
import { methodStatementRepository } from './methodStatementRepository'
import { MocBadges } from './moc/MocBadges'
import { MocDetails } from './moc/MocDetails'
import { MocEditor } from './moc/MocEditor'
import { awaitsDecision, isCurrent, isInPlace, isPastEnd } from './moc/mocSteps'
import { type MocRecord, mocRepository } from './mocRepository'

/** What the list can be narrowed to. The figures above it count the same. */
const VIEWS = {
  OPEN: isCurrent,
  // Has no tile of its own and is reached through the `Choice` below the tiles.
  ALL: () => true,
  awaiting: awaitsDecision,
  temporary: isInPlace,
  // Wrapped so that today's date is read at each call. A date taken once when the module loads
  // would go out of step on a page left open past midnight.
  overdueTemporary: (change: MocRecord) => isPastEnd(change, todayIsoDate()),
}

/**
 * Each row holds the figure's label key, the view it counts and opens, and its icon. `as const`
 * keeps the view names as literal types, so that they can index `VIEWS`.
 */
const FIGURES = [
  ['open', 'OPEN', FilePen],
  ['awaiting', 'awaiting', Hourglass],
  ['temporary', 'temporary', CalendarClock],
  ['overdueTemporary', 'overdueTemporary', CalendarX],
] as const

/** Every change to the work, from its request to its closure. */
export function MocPage() {
  const { t, i18n } = useTranslation(['moc', 'common'])
  const { profile } = useAuth()
  const focusedId = useFocusedRecord()
  const [view, setView] = useState<keyof typeof VIEWS>('OPEN')
  // Type, category and status are searched by their translated words, so a reader finds what the
  // screen shows and not the stored code. The focused change is listed whatever the view: one that
  // `isCurrent` turns down still appears under OPEN when it is the focused record.
  const changes = useRegister(
    () => mocRepository.list(),
    ({ mocNumber, title, area, changeType, category, status }) => [
      mocNumber,
      title,
      area,
      t(`type.${changeType}`),
      t(`category.${category}`),
      t(`status.${status}`),
    ],
    (change) => VIEWS[view](change) || change.id === focusedId,
  )
  const { projects, people } = useOrgLists({ people: true })
  const canWrite = canWriteRecords(profile?.roleKey)
  // Readers who cannot write get an empty list without a request being made. `canWrite` is named
  // as a dependency because it can change once the profile is there, and the list then has to be
  // loaded anew.
  const approvers = useLoaded(
    async () => (canWrite ? governanceRepository.listFinalApprovers() : ok([])),
    [canWrite],
  )
  const statements = useLoaded(() => methodStatementRepository.listMethodStatements())
  // The names come back bare, so they are wrapped with `ok` to give `useLoaded` a result like
  // those of the repositories.
  const names = useLoaded(async () => ok(await safetyRecordsService.memberNames()))
  const lists = {
    projects,
    people,
    approvers: approvers.value ?? [],
    statements: statements.value ?? [],
    // Gives a dash for a null id, for an id without a name, and for every id until the names have
    // loaded.
    nameOf: (id: string | null) => (id && names.value?.[id]) || '—',
  }

  return (
    <RegisterPage
      register={changes}
      actions={<RegisterReportButtons reportId="moc" registers={() => import('./planningReports')} />}
      texts={{
        title: t('title'),
        subtitle: t('subtitle'),
        search: t('common:search'),
        add: t('new'),
        none: t('empty'),
        notLoaded: t('loadError'),
      }}
      totals={
        <>
          <TileBand>
            {FIGURES.map(([figure, counted, icon]) => {
              // Uses the view's test alone, without the exception for the focused record. With 4
              // current changes and a focused one that is not current, the tile says 4 while the
              // OPEN view admits 5.
              const count = changes.items.filter(VIEWS[counted]).length
              return (
                <Tile
                  key={figure}
                  icon={icon}
                  value={count}
                  label={t(`kpi.${figure}`)}
                  tone={figure === 'overdueTemporary' ? (count > 0 ? 'danger' : 'none') : undefined}
                  isChosen={view === counted}
                  onClick={() => setView(counted)}
                />
              )
            })}
          </TileBand>
          <Choice
            size="sm"
            label={t('filter.label')}
            value={view}
            options={(['OPEN', 'ALL'] as const).map((value) => ({
              value,
              label: t(`filter.${value}`),
              tone: 'neutral',
            }))}
            onChange={setView}
          />
        </>
      }
      canAdd={canWrite}
      renderForm={(change) => <MocEditor key={change.id} change={change} {...lists} {...changes.form} />}
    >
      {(change) => (
        <RecordEntry
          {...changes.entry(change)}
          title={
            <>
              {change.mocNumber} · <TranslatedText text={change.title} />
            </>
          }
          state={<MocBadges change={change} />}
          details={
            <DotLine>
              {t(`type.${change.changeType}`)}
              {t(`category.${change.category}`)}
              {change.area && <TranslatedText text={change.area} />}
              {change.openActions > 0 && t('openActions', { count: change.openActions })}
              {isPastEnd(change, todayIsoDate()) && (
                <Emphasis tone="danger">
                  {t('pastEnd', { date: formatShortDate(change.endDate, i18n.language) })}
                </Emphasis>
              )}
            </DotLine>
          }
        >
          <MocDetails
            change={change}
            {...lists}
            action={changes.action}
            onChanged={changes.reload}
            onEdit={() => changes.edit(change)}
          />
        </RecordEntry>
      )}
    </RegisterPage>
  )
}
