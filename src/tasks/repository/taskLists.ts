/*
 * Reads the lists that belong to a task, each with its own query, and shapes the rows into
 * records. `SOURCES` holds one reader for each list, built by `listOfTask` from a query and, where
 * the row differs from the record, a conversion. `readTaskLists` runs the wanted readers side by
 * side. One failed list does not spoil the others: it comes back empty with its reason in
 * `unread`, from which a caller can tell what to read again.
 */
import type { ServiceResult } from '@/core/serviceResult'
import type { Answer, Client } from '@/core/typedTables'
import type { CalculationRecord, TaskControl, TaskDetail, TaskHazard, TaskLists } from './records'
import { tasks } from './services'

/**
 * The join nests the calculator's key and version. It is not an inner join, so a calculation
 * without a matching version is kept and gets 'unknown' for both.
 */
interface StoredCalculation extends Omit<CalculationRecord, 'calculatorKey' | 'calculatorVersion'> {
  calculator: { key: CalculationRecord['calculatorKey']; version: string } | null
}

/**
 * Shared by hazards and controls. Their joins are `!inner`, which leaves out links without a
 * readable hazard or control, so the conversions can unwrap the nested object without a null
 * check.
 */
const TEXTS = 'id, code, title, description, titleAr:title_ar, descriptionAr:description_ar'

/**
 * The first call fixes the query and the conversion, the second takes the task id. Without
 * `toItem` a row passes through under a cast the compiler cannot check, so the column aliases must
 * then match the record exactly, as those of `context` do.
 */
const listOfTask =
  <Row, Item = Row>(
    question: (client: Client, taskId: string) => PromiseLike<Answer<Row[]>>,
    toItem = (row: Row) => row as unknown as Item,
  ) =>
  (taskId: string) =>
    tasks.ask<Row[], Item[]>((client) => question(client, taskId), { gives: (rows) => rows.map(toItem) })

/** The columns take the names that the records have. */
const SOURCES = {
  context: listOfTask<TaskLists['context'][number]>((client, taskId) =>
    client
      .from('safety_task_activities')
      .select('fieldKey:field_key, fieldValue:field_value')
      .eq('task_id', taskId)
      .order('position'),
  ),
  hazards: listOfTask(
    (client, taskId) =>
      client
        .from('safety_task_hazards')
        .select(`hazard:safety_hazards!inner (${TEXTS})`)
        .eq('task_id', taskId)
        .eq('applicable', true)
        .order('position'),
    ({ hazard }: { hazard: TaskHazard }) => hazard,
  ),
  controls: listOfTask(
    (client, taskId) =>
      client
        .from('safety_task_controls')
        .select(`control:safety_controls!inner (hazardId:hazard_id, ${TEXTS})`)
        .eq('task_id', taskId)
        .eq('applied', true)
        .order('position'),
    ({ control }: { control: TaskControl }) => control,
  ),
  calculations: listOfTask(
    (client, taskId) =>
      client
        .from('safety_calculations')
        .select(
          `id, inputs, outputs, computedAt:computed_at,
          calculator:safety_calculator_versions (key:calculator_key, version)`,
        )
        .eq('task_id', taskId)
        .order('created_at'),
    ({ calculator, ...stored }: StoredCalculation) => ({
      ...stored,
      calculatorKey: calculator?.key ?? 'unknown',
      calculatorVersion: calculator?.version ?? 'unknown',
    }),
  ),
  requirementSuggestions: listOfTask(
    (client, taskId) =>
      client
        .from('safety_task_requirements')
        .select(
          `id, requirementId:requirement_id, status, aiRationale:ai_rationale, similarityScore:similarity_score,
          requirement:safety_requirements (title, titleAr:title_ar, referenceType:reference_type,
            issuingOrganization:issuing_organization, issuingOrganizationAr:issuing_organization_ar,
            status, sourceFileUrl:source_file_url)`,
        )
        .eq('task_id', taskId)
        .order('similarity_score', { ascending: false, nullsFirst: false }),
    // What the library has refused binds nobody, whoever had accepted it for the task.
    (suggestion: TaskLists['requirementSuggestions'][number]) => ({
      ...suggestion,
      status: suggestion.requirement?.status === 'REJECTED' ? 'REJECTED' : suggestion.status,
    }),
  ),
} satisfies { [List in keyof TaskLists]: (taskId: string) => Promise<ServiceResult<TaskLists[List]>> }

/**
 * Taken from the keys of `SOURCES`, so a list added there is also read by default.
 */
export const TASK_LISTS = Object.keys(SOURCES) as (keyof TaskLists)[]

/** Reads these lists of a task at once. One that could not be read is empty, and `unread` says why. */
export async function readTaskLists(taskId: string, wanted = TASK_LISTS) {
  // The readers below fill this as they finish, so it is complete only after `Promise.all`.
  const unread: TaskDetail['unread'] = {}
  const entries = await Promise.all(
    wanted.map(async (list) => {
      const { success, data, message } = await SOURCES[list](taskId)
      if (!success) unread[list] = message
      // A failed list still gets an entry, so the lists asked for are arrays either way.
      return [list, data ?? []]
    }),
  )
  // Despite the cast, only the wanted lists are present: asking for ['hazards'] gives `hazards`
  // and `unread`. `completeTask` relies on this when it spreads the result over a task.
  return { ...(Object.fromEntries(entries) as TaskLists), unread }
}
