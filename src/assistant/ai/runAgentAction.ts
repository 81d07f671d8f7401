/*
 * Carries out an action that the agent proposed, once a person has confirmed it. runAgentAction
 * looks up the type in RUNS, turns the fields into text and hands them to the matching entry,
 * which calls the backend or checks a path. On success the result is the path of the page to open;
 * an unknown type or a refused path gives a failed result. Creating a permit takes more steps, as
 * it may first look up a parent permit and work out when it ends.
 */
import i18next from 'i18next'
import { backendService } from '@/core/backendService'
import { now } from '@/core/clock'
import { sendOnce } from '@/core/sendOnce'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { closesDaily, endOnItsDay } from '@/permits/dailyEnd'
import { permitRepository } from '@/permits/permitRepository'
import type { AgentAction } from '../reply'

const backend = backendService({ unavailable: 'Service unavailable.' })

/** What a model proposed, as text. The backend refuses what it does not take. */
type Fields = Partial<Record<string, string>>

/**
 * Only a missing value becomes null; an empty string is passed on as it is.
 */
const orNull = (value: string | undefined) => value ?? null

/** Does what a person confirmed, and answers the page that shows it. */
type Run = (fields: Fields) => Promise<ServiceResult<string>>

/**
 * Builds the function that turns the backend's answer into a path: the page of the new record if
 * `record` gives one, otherwise the register. An answer without an `observationId`, for instance,
 * opens /observations.
 */
const openedIn =
  <Answer>(register: string, record: (answer: Answer) => string | false | undefined = () => false) =>
  (answer: Answer) =>
    record(answer) || register

const HOUR_MS = 3_600_000
/**
 * Text, like the fields it stands in for; Number() converts both in the same place.
 */
const USUAL_HOURS = '8'

/** The id of the permit for cold work that a permit is to be issued under. */
async function findColdPermit(number: string): Promise<ServiceResult<string>> {
  const { data } = await permitRepository.coldPermits()
  // Case does not matter: cw-12 finds CW-12. If the list cannot be loaded, `data` has nothing to
  // search and the message is the same as for an unknown number.
  const found = data?.find(({ permitNumber }) => permitNumber.toLowerCase() === number.toLowerCase())
  return found ? ok(found.id) : fail(i18next.t('assistant:agent.coldNotFound', { number }))
}

const createPermitDraft: Run = async ({ permitType, description, area, hours = USUAL_HOURS, ...fields }) => {
  // Without a number the parent is a success that holds null, so both cases go on alike. A number
  // that is not found stops here, before a draft is made.
  const parent = fields.coldPermitNumber ? await findColdPermit(fields.coldPermitNumber) : ok(null)
  if (!parent.success) return parent
  const from = new Date(now())
  // With the usual 8 hours the end is 28,800,000 ms after the start, so 06:00 gives 14:00. Hours
  // that are not a number give an invalid date; toISOString would throw on it, so `validTo` is
  // sent as null instead.
  const end = new Date(from.getTime() + Number(hours) * HOUR_MS)
  const { data: policies } = await permitRepository.policies()
  const to = closesDaily(policies, permitType) ? endOnItsDay(from, end) : end
  // It begins now, which is another moment when it is sent again.
  return sendOnce('permit draft', [permitType, description, area, hours, parent.data], (clientCaptureId) =>
    backend.call<{ permitId: string }, string>(
      'create_norva_site_safety_permit',
      {
        p_fields: {
          permitType,
          description,
          area,
          validFrom: from.toISOString(),
          validTo: Number.isNaN(to.getTime()) ? null : to.toISOString(),
          parentPermitId: parent.data,
          clientCaptureId,
        },
      },
      { gives: openedIn('/permits', ({ permitId }) => `/permits?focus=${permitId}`) },
    ),
  )
}

/**
 * The keys are the action types that the agent may name; a type without an entry here is refused.
 * For `navigate`, a path must begin with a single slash, because browsers read // or /\ as the
 * start of another host.
 */
const RUNS: Record<string, Run> = {
  // A model names the page: only one of this application is opened.
  navigate: async ({ path = '/' }) =>
    /^\/(?![/\\])/.test(path) ? ok(path) : fail(i18next.t('assistant:agent.unknownTask')),
  create_observation: ({ description, location, observationType, category, severity, immediateAction }) =>
    backend.callOnce<{ observationId?: string }, string>(
      'report_norva_site_safety_observation',
      { p_fields: { description, location, observationType, category, severity, immediateAction } },
      {
        gives: openedIn(
          '/observations',
          ({ observationId }) => observationId && `/observations?focus=${observationId}`,
        ),
      },
    ),
  create_corrective_action: ({ title, description, dueDate }) =>
    backend.callOnce(
      'create_norva_site_safety_corrective_action',
      {
        p_source_type: 'OTHER',
        p_source_id: null,
        p_title: orNull(title),
        p_description: description,
        p_assigned_user_id: null,
        p_due_date: dueDate,
      },
      { gives: openedIn('/corrective-actions') },
    ),
  create_permit_draft: createPermitDraft,
  // The time of the incident is not among the values given to sendOnce: it differs at each
  // attempt, and the same report would no longer look the same.
  report_incident: ({ classification, description }) =>
    sendOnce('incident', [classification, description], (id) =>
      backend.call(
        'report_norva_site_safety_incident',
        {
          p_classification: orNull(classification),
          p_description: orNull(description),
          p_site_id: null,
          p_task_id: null,
          p_occurred_at: new Date(now()).toISOString(),
          p_capture_id: id,
        },
        { gives: openedIn('/incidents') },
      ),
    ),
  create_toolbox_talk: ({ topic, notes }) =>
    backend.callOnce(
      'create_norva_site_safety_toolbox_talk',
      { p_fields: { topic, notes } },
      { gives: openedIn('/toolbox-talks') },
    ),
  create_moc: ({ title, description }) =>
    backend.callOnce(
      'save_norva_site_safety_moc',
      { p_id: null, p_fields: { title, description } },
      { gives: openedIn('/moc') },
    ),
  // The three texts besides the title default to an empty string, while a missing title is sent as
  // null.
  create_method_statement: ({ title, projectName = '', workAreas = '', description = '' }) =>
    backend.callOnce<{ methodStatementId: string }, string>(
      'create_norva_site_safety_method_statement',
      {
        p_title: orNull(title),
        p_project_name: projectName,
        p_work_areas: workAreas,
        p_project_description: description,
      },
      {
        gives: openedIn(
          '/method-statements',
          ({ methodStatementId }) => `/method-statements/${methodStatementId}`,
        ),
      },
    ),
  report_emergency: ({ description }) =>
    backend.callOnce(
      'report_norva_site_safety_emergency',
      { p_description: orNull(description), p_site_id: null },
      { gives: openedIn('/emergency') },
    ),
}

/** Does what the agent proposed. Called only when a person has confirmed it. */
export async function runAgentAction({ type, fields }: AgentAction): Promise<ServiceResult<string>> {
  // Object.hasOwn keeps out names that every object inherits: RUNS['toString'] would otherwise
  // find a function and run it.
  const run = Object.hasOwn(RUNS, type) ? RUNS[type] : undefined
  if (!run) return fail(i18next.t('assistant:agent.unknownTask'))
  // Null has to go before the conversion below: String(null) is the text 'null', and a default
  // such as the 8 hours applies only where a field is absent. Zero and false stay.
  const given = Object.entries(fields ?? {}).filter(([, value]) => value != null)
  return run(Object.fromEntries(given.map(([name, value]) => [name, String(value)])))
}
