/*
 * Lists incidents by view and lets those who may write report new ones. Incidents and their
 * actions are loaded apart, reloaded together after a change, and read again when the page is seen
 * again, provided the answer wouldn't take a form away. A report being typed is kept outside the
 * component, as is whether its form was open, so that both outlive a reload of the page. The form
 * and the entries share one action, whose error shows at the top.
 */
import { Plus } from 'lucide-react'
import { RegisterReportButtons } from '@/organisation/RegisterReportButtons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { canWriteRecords } from '@/core/roles'
import { ok } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { useOpenRecord } from '@/core/useOpenRecord'
import { useSeenAgain } from '@/core/useSeenAgain'
import { useTyped } from '@/core/useTyped'
import { useOrgLists } from '@/organisation/useOrgLists'
import { safetyRecordsService } from '@/registers/safetyRecordsService'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Choice } from '@/ui/Choice'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/LoadingState'
import { NotLoaded } from '@/ui/NotLoaded'
import { Notice } from '@/ui/Notice'
import { PageLayout } from '@/ui/PageLayout'
import { RecordList } from '@/ui/RecordList'
import { hseRepository } from './hseRepository'
import { type IncidentRecord, isAwaitingNotification } from './incidentRecords'
import { IncidentEntry } from './incidents/IncidentEntry'
import { ReportForm } from './incidents/ReportForm'
import { useNow } from './incidents/useNow'

/**
 * Each view is a test that an incident has to pass, used directly as the filter of the list. The
 * type View follows from the keys, but the order of the buttons is written out again below, so a
 * new view has to be added there too.
 */
const VIEWS = {
  OPEN: ({ status }: IncidentRecord) => status !== 'CLOSED',
  SERIOUS: isAwaitingNotification,
  ALL: () => true,
}
type View = keyof typeof VIEWS

const listNames = async () => ok(await safetyRecordsService.memberNames())

/** What went wrong or nearly did: reported, investigated, and closed once it cannot happen again. */
export function IncidentsPage() {
  const { t } = useTranslation('hsePages')
  const canWrite = canWriteRecords(useAuth().profile?.roleKey)
  const { focusedId, focus, leftId, openId, setOpenId } = useOpenRecord()
  // The id from the link goes along with the read, so the list is asked for with that incident in
  // mind.
  const incidents = useLoaded(() => hseRepository.listIncidents(focusedId))
  const actions = useLoaded(() => hseRepository.listIncidentActions())
  const names = useLoaded(listNames)
  const { projects, people } = useOrgLists({ people: true })
  const action = useAction()
  const now = useNow()
  // A link may lead to a CLOSED incident, which OPEN would hide, so the page then starts with ALL.
  const [view, setView] = useState<View>(focusedId ? 'ALL' : 'OPEN')
  // Read here just to know whether a draft exists; null means that nothing has been typed.
  const isBegun = useTyped('incident')[0] !== null
  // Kept under a key of its own, since a draft can exist while its form is closed. It holds true
  // or null.
  const [wasOpen, keepOpen] = useTyped<true>('incident form')
  // Three things have to hold for the form to open by itself: a draft exists, its form was open,
  // and no link asks for a certain incident. A draft whose form was closed stays closed until the
  // button is pressed.
  const [isReporting, setReporting] = useState(isBegun && wasOpen && !focusedId)

  // Without its investigation, an incident would lose the form in which somebody types one.
  useSeenAgain(incidents.refresh, (answer) =>
    answer.some(({ investigation }) => investigation === undefined) ? null : answer,
  )
  // These are taken as they come, without the condition that the incidents have above.
  useSeenAgain(actions.refresh)

  const known = incidents.value ?? []
  const shown = known.filter(VIEWS[view])
  // Counted over all loaded incidents, so the banner stays whichever view is chosen. The test is
  // the one behind SERIOUS, so that view lists as many entries as the banner counts.
  const awaiting = known.filter(isAwaitingNotification).length
  // True when there is no list at all; after a failed reload with an older list in hand, the
  // entries stay and the failure stands above them.
  const isMissing = incidents.failure !== '' && incidents.value === null
  // Entries are drawn from both lists, so a change reads both again, and the promise settles when
  // both have.
  const reload = () => Promise.all([incidents.reload(), actions.reload()])

  /** A phone reloads the page by itself: a begun report whose form was closed then would look sent. */
  function showForm(isOpen: boolean) {
    setReporting(isOpen)
    // Closing stores null rather than false, as the kept value is either true or nothing. Both
    // lines are needed: the first changes what is shown now, this one what a reloaded page starts
    // with.
    keepOpen(() => isOpen || null)
  }

  return (
    <PageLayout
      wide
      title={t('incidents.title')}
      subtitle={t('incidents.subtitle')}
      actions={
        <>
          <RegisterReportButtons reportId="incidents" registers={() => import('./hseReports')} />
          {canWrite && !isReporting && (
            <Button onClick={() => showForm(true)}>
              <Plus size={16} aria-hidden />
              {t('incidents.reportAction')}
            </Button>
          )}
        </>
      }
    >
      <ErrorMessage>{action.error || incidents.failure}</ErrorMessage>
      {awaiting > 0 && <Notice tone="danger" title={t('art260.banner', { count: awaiting })} />}
      {isReporting && (
        <Card title={t('incidents.reportTitle')}>
          <ReportForm
            action={action}
            projects={projects}
            onReported={({ incidentId }) => {
              // SERIOUS could leave the new incident out, while OPEN holds whatever is not CLOSED.
              setView('OPEN')
              // Photographs are added to it, and its 24 hours are running.
              setOpenId(incidentId)
              // Unfolding and marking are separate: the line above opens the entry, this one makes
              // it the focused one. Both go by id, so they take effect once the reload has brought
              // the incident.
              focus(incidentId)
              return reload()
            }}
            onClose={() => showForm(false)}
          />
        </Card>
      )}
      <Choice
        label={t('incidents.title')}
        options={(['OPEN', 'SERIOUS', 'ALL'] as const).map((value) => ({
          value,
          label: t(`incidents.filter.${value}`),
          tone: 'neutral',
        }))}
        value={view}
        onChange={setView}
      />
      {!incidents.hasAnswered && <LoadingState />}
      {isMissing && <NotLoaded onTryAgain={incidents.reload}>{t('loadError')}</NotLoaded>}
      {incidents.value && shown.length === 0 && <EmptyState message={t('incidents.empty')} />}
      {shown.length > 0 && (
        <RecordList>
          {shown.map((incident) => (
            <IncidentEntry
              key={incident.id}
              incident={incident}
              actions={actions}
              names={names.value ?? {}}
              people={people.filter(({ roleKey }) => canWriteRecords(roleKey))}
              project={projects.find(({ id }) => id === incident.projectId)}
              now={now}
              action={action}
              onChanged={reload}
              isFocused={incident.id === focusedId || incident.id === leftId}
              isOpen={incident.id === openId}
              onToggle={() => setOpenId(incident.id === openId ? null : incident.id)}
            />
          ))}
        </RecordList>
      )}
    </PageLayout>
  )
}
