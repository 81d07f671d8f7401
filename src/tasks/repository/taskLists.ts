import type { CalculationRecord, TaskControl, TaskDetail, TaskHazard, TaskLists } from './records'
import { tasks } from './services'

interface Source<Item> {
  table: string
  columns: string
  order: [column: string, direction?: { ascending: boolean; nullsFirst: boolean }]
  /** The column that says whether a row counts. */
  only?: string
  gives?: (row: never) => Item
}

interface StoredCalculation extends Omit<CalculationRecord, 'calculatorKey' | 'calculatorVersion'> {
  calculator: { key: CalculationRecord['calculatorKey']; version: string } | null
}

const TEXTS = 'id, code, title, description, titleAr:title_ar, descriptionAr:description_ar'

/** The columns take the names that the records have. */
const SOURCES: { [List in keyof TaskLists]: Source<TaskLists[List][number]> } = {
  context: {
    table: 'safety_task_activities',
    columns: 'fieldKey:field_key, fieldValue:field_value',
    order: ['position'],
  },
  hazards: {
    table: 'safety_task_hazards',
    columns: `hazard:safety_hazards!inner (${TEXTS})`,
    only: 'applicable',
    order: ['position'],
    gives: ({ hazard }: { hazard: TaskHazard }) => hazard,
  },
  controls: {
    table: 'safety_task_controls',
    columns: `control:safety_controls!inner (hazardId:hazard_id, ${TEXTS})`,
    only: 'applied',
    order: ['position'],
    gives: ({ control }: { control: TaskControl }) => control,
  },
  calculations: {
    table: 'safety_calculations',
    columns: `id, inputs, outputs, computedAt:computed_at,
      calculator:safety_calculator_versions (key:calculator_key, version)`,
    order: ['created_at'],
    gives: ({ calculator, ...stored }: StoredCalculation) => ({
      ...stored,
      calculatorKey: calculator?.key ?? 'unknown',
      calculatorVersion: calculator?.version ?? 'unknown',
    }),
  },
  requirementSuggestions: {
    table: 'safety_task_requirements',
    columns: `id, requirementId:requirement_id, status, aiRationale:ai_rationale, similarityScore:similarity_score,
      requirement:safety_requirements (title, titleAr:title_ar, referenceType:reference_type,
        issuingOrganization:issuing_organization, issuingOrganizationAr:issuing_organization_ar,
        status, sourceFileUrl:source_file_url)`,
    order: ['similarity_score', { ascending: false, nullsFirst: false }],
  },
}

export const TASK_LISTS = Object.keys(SOURCES) as (keyof TaskLists)[]

function readList(taskId: string, { table, columns, order, only, gives }: Source<unknown>) {
  return tasks.ask(
    (client) => {
      const rows = client.from(table).select(columns).eq('task_id', taskId)
      return (only ? rows.eq(only, true) : rows).order(...order)
    },
    { gives: (rows: never[]) => (gives ? rows.map(gives) : rows) },
  )
}

/** Reads these lists of a task at once. One that could not be read is empty, and `unread` says why. */
export async function readTaskLists(taskId: string, wanted = TASK_LISTS) {
  const unread: TaskDetail['unread'] = {}
  const entries = await Promise.all(
    wanted.map(async (list) => {
      const { success, data, message } = await readList(taskId, SOURCES[list])
      if (!success) unread[list] = message
      return [list, data ?? []]
    }),
  )
  return { ...(Object.fromEntries(entries) as TaskLists), unread }
}
