/*
 * Shows one change request in full and connects its parts to the repository. The request itself
 * comes from the parent, while its impacts and actions are loaded here. The parts below share one
 * set of rights, and most of their operations go through act, which runs them under a key and
 * reloads all three sources afterwards. That keeps the facts, the lists and the available steps in
 * line with each other after a change.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { formatShortDate } from '@/core/formatShortDate'
import type { ServiceResult } from '@/core/serviceResult'
import { TranslatedText } from '@/core/TranslatedText'
import type { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { AttachmentsCard } from '@/organisation/endingCards'
import type { FinalApprover } from '@/organisation/governanceRepository'
import { type Project, projectName } from '@/organisation/projectsRepository'
import { RecordTimelineCard } from '@/organisation/RecordTimelineCard'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { FromTo } from '@/ui/FromTo'
import type { MethodStatementSummary } from '../methodStatementRecords'
import { MOC_IMPACT_AREAS, type MocRecord, mocRepository } from '../mocRepository'
import { MocActions } from './MocActions'
import { MocImpacts } from './MocImpacts'
import { MocNotice } from './MocNotice'
import { MocReview } from './MocReview'
import { rightsOn } from './mocSteps'
import { MocWorkflow } from './MocWorkflow'

interface MocDetailsProps {
  /**
   * Belongs to the parent, which has to supply a fresh one after onChanged; nothing here keeps a
   * copy.
   */
  change: MocRecord
  projects: Project[]
  people: { id: string; name: string }[]
  approvers: FinalApprover[]
  statements: MethodStatementSummary[]
  nameOf: (id: string | null) => string
  /**
   * One runner is shared by the parts, so its busy key tells which operation is under way.
   */
  action: ReturnType<typeof useAction>
  /**
   * Awaited together with the reloads of the lists, so its promise should last until the parent
   * has read the request again.
   */
  onChanged: () => Promise<unknown>
  onEdit: () => void
}

/**
 * Null and the empty text are passed through as they are, so no element is made for a fact without
 * content.
 */
const typed = (text: string | null) => text && <TranslatedText text={text} />

export function MocDetails({ change, action, onChanged, onEdit, nameOf, ...lists }: MocDetailsProps) {
  const { t, i18n } = useTranslation('moc')
  const { profile } = useAuth()
  // The status is part of the keys of MocReview and MocImpacts, so a new status mounts them afresh
  // and discards their local state. updatedAt is the reload key of the timeline.
  const { id, status, updatedAt } = change
  // Both lists depend on the id alone. Changes within the same request reach them only through
  // reload.
  const impacts = useLoaded(() => mocRepository.listImpacts(id), [id])
  const actions = useLoaded(() => mocRepository.listActions(id), [id])
  // Worked out once from the request and the signed-in profile, so that review, impacts, actions
  // and workflow all go by the same answer.
  const rights = rightsOn(change, profile)
  const day = (date: string | null) => formatShortDate(date, i18n.language)
  // A project that is not in the list is shown like a request without one.
  const project = lists.projects.find((one) => one.id === change.projectId)
  // Stays undefined if the request names no statement or the list lacks it, and the fact then has
  // no value.
  const statement = lists.statements.find((one) => one.id === change.methodStatementId)

  // The three run side by side, and the promise is fulfilled once all of them are. It also serves
  // as the reread of act and as the answer to a review.
  const reload = () => Promise.all([onChanged(), impacts.reload(), actions.reload()])
  /** Runs what changes the request; the button waits until the page shows it. */
  const act = (key: string, operation: () => Promise<ServiceResult<unknown>>, done?: () => void) =>
    action.run(`${key} ${id}`, operation, {
      failed: t('saveError'),
      // The part's own callback comes first: for a new action it empties and closes the fields
      // before the reload starts. Returning the reload's promise is what lets the runner wait for
      // it.
      done: () => {
        done?.()
        return reload()
      },
      reread: reload,
    })
  // Has to build the key just as act does: act('action', …) on request 7 runs as 'action 7', and
  // only isBusy('action') on that same request matches it.
  const isBusy = (key: string) => action.busy === `${key} ${id}`

  return (
    <>
      <MocNotice change={change} />
      <Facts
        facts={[
          [t('field.description'), typed(change.description), true],
          [t('field.reason'), typed(change.reason), true],
          [t('field.technicalBasis'), typed(change.technicalBasis), true],
          [t('field.hazards'), typed(change.hazards), true],
          [t('field.proceduresToUpdate'), typed(change.proceduresToUpdate), true],
          [t('field.trainingRequired'), typed(change.trainingRequired), true],
          [
            t('section.impact'),
            MOC_IMPACT_AREAS.filter((area) => change.impact[area])
              .map((area) => t(`impact.${area}`))
              .join('، '),
          ],
          [t('field.methodStatement'), statement && `${statement.title} · v${statement.version}`],
          [t('field.project'), project ? projectName(project) : t('noProject')],
          [t('field.area'), typed(change.area)],
          [
            t('field.period'),
            (change.startDate || change.endDate) && (
              <FromTo from={day(change.startDate)} to={day(change.endDate)} />
            ),
          ],
          [
            t('field.requestedBy'),
            <DotLine key="requester">
              {nameOf(change.createdBy)}
              {day(change.createdAt)}
            </DotLine>,
          ],
          [
            t('field.approver'),
            change.approverId && (
              <DotLine>
                {nameOf(change.approverId)}
                {change.decidedAt && day(change.decidedAt)}
              </DotLine>
            ),
          ],
          [t('field.decisionNote'), status !== 'REJECTED' && typed(change.decisionNote)],
        ]}
      />
      {/* Each state has its own part to begin with. */}
      <MocReview
        key={`review ${status}`}
        change={change}
        rights={rights}
        action={action}
        onAnswered={reload}
      />
      <MocImpacts
        key={`impacts ${status}`}
        change={change}
        impacts={impacts.value}
        rights={rights}
        act={act}
        isBusy={isBusy}
      />
      <MocActions
        actions={actions.value ?? []}
        people={lists.people}
        nameOf={nameOf}
        mayAdd={rights.addsActions}
        isBusy={isBusy('action')}
        onAdd={({ title, assignedUserId, dueDate }, done) =>
          act(
            'action',
            () => mocRepository.addAction(id, title.trim(), assignedUserId || null, dueDate || null),
            done,
          )
        }
      />
      <AttachmentsCard folds entity="MOC" entityId={id} prefix={change.mocNumber} onChanged={onChanged} />
      <MocWorkflow
        change={change}
        rights={rights}
        approvers={lists.approvers}
        act={act}
        isBusy={isBusy}
        onEdit={onEdit}
      />
      <RecordTimelineCard type="MOC" id={id} reloadKey={updatedAt} />
    </>
  )
}
