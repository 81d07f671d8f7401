import { test as base } from './demonstration.ts'
import type { Person } from './person.ts'

const STATEMENT = 'norva_site_safety_method_statement'

interface Step {
  description: string
  activityKeys?: string[]
  contextFactors?: string[]
}

/** Writes a method statement with these steps. */
async function plan(author: Person, steps: Step[]): Promise<string> {
  const { methodStatementId } = await author.call<{ methodStatementId: string }>(`create_${STATEMENT}`, {
    p_title: 'Pump change',
    p_project_name: null,
    p_work_areas: null,
    p_project_description: null,
  })
  await author.call(`save_${STATEMENT}_steps`, {
    p_method_statement_id: methodStatementId,
    p_steps: JSON.stringify(steps.map((step) => ({ activityKeys: [], contextFactors: [], ...step }))),
  })
  return methodStatementId
}

const approve = (author: Person, methodStatementId: string) =>
  author.call(`transition_${STATEMENT}_status`, {
    p_method_statement_id: methodStatementId,
    p_new_status: 'APPROVED',
    p_reason: null,
  })

/** The demonstration, and method statements to assess: `plan(as('employee'), [{ description: 'Dig' }])`. */
export const test = base
  // oxlint-disable-next-line no-empty-pattern -- a fixture names what it needs
  .extend('plan', ({}) => plan)
  // oxlint-disable-next-line no-empty-pattern -- a fixture names what it needs
  .extend('approve', ({}) => approve)
