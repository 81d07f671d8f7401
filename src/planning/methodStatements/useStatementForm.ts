import { ok, type ServiceResult } from '@/core/serviceResult'
import { useEdits } from '@/core/useEdits'
import type { MethodStatement, WorkStep } from '../methodStatementRecords'
import { methodStatementRepository } from '../methodStatementRepository'
import { isEmptyStep, mergeSteps, newWorkStep } from '../workSteps'
import {
  type MethodStatementForm,
  toMethodStatementFields,
  toMethodStatementForm,
} from './methodStatementForm'

export const DRAFT_STATUSES = ['DRAFT', 'REVISION_REQUIRED'] as const

type Written = MethodStatementForm & { workSteps: WorkStep[] }

/** All that is written in a statement, with what somebody has changed and not saved yet. */
export function useStatementForm(statement: MethodStatement, reload: () => Promise<unknown>) {
  const { id, workSteps, editedAt, status, canEdit } = statement
  const isEditable = canEdit && (DRAFT_STATUSES as readonly string[]).includes(status)
  const stored: Written = {
    ...toMethodStatementForm(statement),
    workSteps: isEditable && workSteps.length === 0 ? [newWorkStep(1)] : workSteps,
  }
  const edits = useEdits(`method statement ${id}`, stored, editedAt, { workSteps: mergeSteps })
  const { workSteps: steps, ...form } = isEditable ? edits.values : stored

  async function save(): Promise<ServiceResult<unknown>> {
    if (!edits.hasEdits) return ok()
    const fields = await methodStatementRepository.updateMethodStatement(
      id,
      toMethodStatementFields(form),
      editedAt,
    )
    if (!fields.success) return fields
    const written = steps.filter((step) => !isEmptyStep(step))
    const saved = await methodStatementRepository.saveWorkSteps(id, written, fields.data.editedAt)
    if (!saved.success) return saved
    await reload()
    edits.settle()
    return saved
  }

  return { form, steps, isEditable, hasEdits: isEditable && edits.hasEdits, edit: edits.edit, save }
}

export type StatementForm = ReturnType<typeof useStatementForm>
