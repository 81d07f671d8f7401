/*
 * Lists corrective actions and lets those who may write add and change them. The loaded list is
 * narrowed by a filter, a tick for one's own and a search, while the tiles count the whole list
 * and set the filter when pressed. Names of people, projects and findings come from separate loads
 * and are joined by id while drawing, so the list can stand before they arrive. The form and the
 * entries share one action, whose error shows at the top, and both reload the list after a change.
 */
import { CircleCheck, ClipboardList, Clock, Plus, SearchCheck } from 'lucide-react'
import { RegisterReportButtons } from '@/organisation/RegisterReportButtons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  type ActionStatus,
  type CorrectiveAction,
  correctiveActionService,
} from '@/registers/correctiveActionService'
import { assetService } from '@/assets/assetService'
import { useAuth } from '@/core/auth'
import { now } from '@/core/clock'
import { ErrorMessage } from '@/core/ErrorMessage'
import { localDay } from '@/core/localMoment'
import { canWriteRecords } from '@/core/roles'
import { ok } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { useFinder } from '@/core/useFinder'
import { useLoaded } from '@/core/useLoaded'
import { useOpenRecord } from '@/core/useOpenRecord'
import { useListSeenAgain } from '@/core/useSeenAgain'
import { useOrgLists } from '@/organisation/useOrgLists'
import { safetyRecordsService } from '@/registers/safetyRecordsService'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { EmptyState } from '@/ui/EmptyState'
import { FormGrid } from '@/ui/FormGrid'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { RecordList } from '@/ui/RecordList'
import { SearchField } from '@/ui/SearchField'
import { SelectField } from '@/ui/SelectField'
import { TickField } from '@/ui/TickField'
import { Tile } from '@/ui/Tile'
import { TileBand } from '@/ui/TileBand'
import { ActionEntry } from './correctiveActions/ActionEntry'
import { ACTION_FILTERS, type ActionFilter, countActions, isShown } from './correctiveActions/actionFilters'
import { NewActionForm } from './correctiveActions/NewActionForm'

/**
 * The name is at once a key of the counts and the end of a translation key, and the filter is what
 * a press sets. The tile awaiting stands for the status DONE: finished, but not yet VERIFIED.
 * Without as const, the names and filters would be plain strings and no longer fit those types.
 */
const TILES = [
  { name: 'open', filter: 'OPEN', icon: ClipboardList },
  { name: 'overdue', filter: 'OVERDUE', icon: Clock },
  { name: 'awaiting', filter: 'DONE', icon: SearchCheck },
  { name: 'verified', filter: 'VERIFIED', icon: CircleCheck },
] as const

const STEPS = ['s1', 's2', 's3', 's4'] as const

/**
 * Stands outside the component so that it stays the same function from one render to the next; ok
 * wraps the names into the kind of result that useLoaded takes.
 */
const listNames = async () => ok(await safetyRecordsService.memberNames())

/** Everything that is done so that something does not happen again, whatever raised it. */
export function CorrectiveActionsPage() {
  const { t } = useTranslation(['assetPages', 'assets'])
  const { profile } = useAuth()
  const canWrite = canWriteRecords(profile?.roleKey)
  const actions = useLoaded(() => correctiveActionService.listCorrectiveActions())
  // Needed just to find the asset: an action whose sourceId is the id of a finding gets that
  // finding's equipmentId. Until the findings are there, or for another source, it is undefined.
  const findings = useLoaded(() => assetService.listFindings())
  const names = useLoaded(listNames)
  const { projects, people } = useOrgLists({ people: true })
  const action = useAction()
  // A single openId means that at most one entry is unfolded, and pressing that one again sets
  // null. An entry is marked as focused for either of focusedId and leftId.
  const { focusedId, focus, leftId, openId, setOpenId } = useOpenRecord()
  // Whoever comes by a link to one action starts without a filter, so that its status can't hide
  // it. This is the starting value alone; a later focus has to set the filter itself, as onSaved
  // does.
  const [filter, setFilter] = useState<ActionFilter>(focusedId ? '' : 'ACTIVE')
  const [isMine, setMine] = useState(false)
  const [search, setSearch] = useState('')
  const [isAdding, setAdding] = useState(false)
  useListSeenAgain(actions, openId)

  // One day for the counts, the filter and the entries, so that all three agree on what is
  // overdue.
  const today = localDay(now())
  // Empty while nothing has loaded, which makes every count 0; the tiles therefore look at
  // actions.value and show a dash until there is a list.
  const known = actions.value ?? []
  const isSaidIn = useFinder(search)
  // A record holds ids of its person and project, so their names are looked up for the search.
  // Before the names have loaded, a search for a person finds nothing by them; the render after
  // that does.
  const isFound = ({ title, description, assignedUserId, projectId }: CorrectiveAction) =>
    isSaidIn([
      title,
      description,
      assignedUserId && names.value?.[assignedUserId],
      projects.find(({ id }) => id === projectId)?.name,
    ])
  // Counted from the whole list, not from what is shown, so a search or the tick leaves the tiles
  // as they are.
  const counts = countActions(known, today)
  const shown = known.filter((one) =>
    isShown(one, { filter, isFound, assignee: isMine ? profile?.id : undefined, today }),
  )
  // True when there is no list at all. A failed reload that still holds the older list keeps tiles
  // and entries in view, with the failure as a message above them.
  const isMissing = actions.failure !== '' && actions.value === null
  // ACTIVE, OVERDUE and the empty text are filters but not statuses, so they have labels of their
  // own.
  const filterLabel = (value: ActionFilter) => {
    if (value === 'ACTIVE') return t('capa.active')
    if (value === 'OVERDUE') return t('capa.overdue')
    // After the three cases, a plain status is left. A new filter that is no status fails to
    // compile here until it gets a case above.
    return value === '' ? t('capa.all') : t(`assets:capaStatus.${value satisfies ActionStatus}`)
  }

  return (
    <PageLayout
      wide
      title={t('capa.title')}
      subtitle={t('capa.subtitleNew')}
      actions={
        <>
          <RegisterReportButtons reportId="capa" registers={() => import('./hseReports')} />
          {canWrite && !isAdding && (
            <Button onClick={() => setAdding(true)}>
              <Plus size={16} aria-hidden />
              {t('capa.newTitle')}
            </Button>
          )}
        </>
      }
    >
      <ErrorMessage>{action.error || actions.failure}</ErrorMessage>
      {isAdding && (
        <Card title={t('capa.newTitle')}>
          <NewActionForm
            action={action}
            people={people}
            projects={projects}
            onSaved={(id) => {
              // The new one is shown, whatever was looked for before.
              setFilter('ACTIVE')
              // The new action may be given to somebody else or not match the words searched for;
              // either would hide it.
              setMine(false)
              setSearch('')
              // Marks the new id before the list holds it; the entry shows as focused once the
              // reload brings it. The reload is returned so that the form can wait for it.
              focus(id)
              return actions.reload()
            }}
            onClose={() => setAdding(false)}
          />
        </Card>
      )}
      {!isMissing && (
        <TileBand>
          {TILES.map((tile) => (
            <Tile
              key={tile.name}
              icon={tile.icon}
              value={actions.value ? counts[tile.name] : '—'}
              label={t(`capa.kpi.${tile.name}`)}
              tone={tile.name === 'overdue' && counts.overdue > 0 ? 'danger' : 'none'}
              isChosen={filter === tile.filter}
              onClick={() => setFilter(tile.filter)}
            />
          ))}
        </TileBand>
      )}
      <FormGrid columns={3} alignItems="end">
        <SelectField
          name="status"
          label={t('columns.status')}
          value={filter}
          options={ACTION_FILTERS.map((value) => ({ value, label: filterLabel(value) }))}
          onChange={({ target }) => setFilter(target.value as ActionFilter)}
        />
        <SearchField label={t('capa.search')} value={search} onChange={setSearch} />
        <TickField name="mine" label={t('capa.mine')} isTicked={isMine} onChange={setMine} />
      </FormGrid>
      {!actions.hasAnswered && <LoadingState />}
      {isMissing && <NotLoaded onTryAgain={actions.reload}>{t('loadError')}</NotLoaded>}
      {actions.value && shown.length === 0 && <EmptyState message={t('capa.empty')} />}
      {shown.length > 0 && (
        <RecordList>
          {shown.map((one) => (
            <ActionEntry
              key={one.id}
              done={one}
              assetId={findings.value?.find(({ id }) => id === one.sourceId)?.equipmentId}
              names={names.value ?? {}}
              people={people}
              projects={projects}
              canWrite={canWrite}
              today={today}
              action={action}
              onChanged={actions.reload}
              isFocused={one.id === focusedId || one.id === leftId}
              isOpen={one.id === openId}
              onToggle={() => setOpenId(one.id === openId ? null : one.id)}
            />
          ))}
        </RecordList>
      )}
      <Card folds="closed" title={t('capa.stages')}>
        <Note>{t('capa.explain')}</Note>
        <ol>
          {STEPS.map((step) => (
            <li key={step}>{t(`capa.steps.${step}`)}</li>
          ))}
        </ol>
      </Card>
    </PageLayout>
  )
}
