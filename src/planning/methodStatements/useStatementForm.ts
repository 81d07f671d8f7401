/*
 * Holds the unsaved edits of one method statement and saves them without overwriting what others
 * saved meanwhile. The loaded statement serves as the common starting point: edits are kept
 * against it, and a refused save is merged from it, the local values and a freshly read statement.
 * Fields and steps are written by two calls in a row, each tied to an edit state.
 */
import { mergeEdits, mergesOfParts } from '@/core/mergeEdits'
import { ok, OVERTAKEN, type ServiceResult } from '@/core/serviceResult'
import { useEditor } from '@/core/useEditor'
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

const writtenIn = (statement: MethodStatement): Written => ({
  ...toMethodStatementForm(statement),
  workSteps: statement.workSteps,
})

/** Saves what is written, if the statement is still in this state. */
async function saveOver(id: string, state: string | null, { workSteps, ...form }: Written) {
  // The fields go first because their answer holds the new editedAt, which the steps must present
  // as their state. A refusal here leaves the steps unwritten.
  const fields = await methodStatementRepository.updateMethodStatement(
    id,
    toMethodStatementFields(form),
    state,
  )
  if (!fields.success) return fields
  const steps = workSteps.filter((step) => !isEmptyStep(step))
  return methodStatementRepository.saveWorkSteps(id, steps, fields.data.editedAt)
}

/** All that is written in a statement, with what somebody has changed and not saved yet. */
export function useStatementForm(statement: MethodStatement, reload: () => Promise<unknown>) {
  const { id, workSteps, editedAt, status, canEdit } = statement
  const isEditable = canEdit && (DRAFT_STATUSES as readonly string[]).includes(status)
  const stored = writtenIn(statement)
  // Gives an editable statement without steps a first one to fill in. Only the object made by
  // writtenIn is changed, not the statement itself.
  if (isEditable && workSteps.length === 0) stored.workSteps = [newWorkStep(1)]
  const merges = mergesOfParts(stored)
  const { values, isUnchanged, change, settle } = useEditor('method statement', id, stored, '', {
    state: editedAt,
    merges: { ...merges, workSteps: mergeSteps },
  })
  // Someone who may not edit sees the stored values, whatever the editor still holds.
  const { workSteps: steps, ...form } = isEditable ? values : stored

  async function save(): Promise<ServiceResult<unknown>> {
    if (isUnchanged) return ok()
    // One attempt is followed by at most three more, and only for OVERTAKEN; any other failure
    // ends the loop.
    let saved = await saveOver(id, editedAt, values)
    // A colleague has saved something meanwhile: both stand.
    for (let attempt = 1; saved.code === OVERTAKEN && attempt < 4; attempt++) {
      const now = await methodStatementRepository.getMethodStatement(id)
      if (!now.success) return now
      // The base stays what was loaded at first, while theirs is read anew for each attempt.
      const together = mergeEdits(stored, values, writtenIn(now.data), {
        ...merges,
        workSteps: (was, mine, theirs) => mergeSteps(was, mine, theirs, true),
      })
      // Uses the state just read, since the old editedAt would be refused again.
      saved = await saveOver(id, now.data.editedAt, together)
    }
    // A failed save returns before the reload and settle, so the edits are not settled.
    if (!saved.success) return saved
    await reload()
    settle()
    return saved
  }

  return { form, steps, isEditable, hasEdits: isEditable && !isUnchanged, edit: change, save }
}

export type StatementForm = ReturnType<typeof useStatementForm>
