import type { Database } from '../../local/postgres/database.ts'
import { type AccountHolder, EMAILS } from './accounts.ts'
import { test as base } from './demonstration.ts'

const TITLE = 'Lifting the generator'

/** Kinds of record that are approved in the end, with the least that one needs. */
const KINDS = {
  TASK: { table: 'safety_tasks', needs: { title: 'Trench', activity_key: 'EXCAVATION' } },
  METHOD_STATEMENT: {
    table: 'safety_method_statements',
    needs: { title: TITLE, work_steps: '[{"description": "Lift it"}]' },
  },
  RISK_ASSESSMENT: {
    table: 'safety_risk_assessments',
    needs: { title: TITLE, method_statement_version: 1, assessment_date: '2026-01-31' },
  },
}

export type AuthoredType = keyof typeof KINDS

const write = ({ postgres }: Database) =>
  async function add(
    type: AuthoredType,
    author: AccountHolder,
    fields: Record<string, unknown> = {},
  ): Promise<string> {
    const { table, needs } = KINDS[type]
    const values: Record<string, unknown> = { ...needs, ...fields }
    if (type === 'RISK_ASSESSMENT') values.method_statement_id ??= await add('METHOD_STATEMENT', author)
    const columns = Object.keys(values)
    const places = columns.map((_, index) => `$${index + 2}`)
    const { rows } = await postgres.query<{ id: string }>(
      `insert into ${table} (organization_id, created_by, ${columns.join(', ')})
       select organization_id, id, ${places.join(', ')} from users where email = $1 returning id`,
      [EMAILS[author], ...Object.values(values)],
    )
    return rows[0]!.id
  }

/** The demonstration, and records that somebody wrote: `write('TASK', 'employee', { status: 'APPROVED' })`. */
export const test = base.extend('write', ({ database }) => write(database))
