/*
 * Reads and changes method statements: reads select from tables with columns renamed to the field
 * names used here, while changes go through named backend procedures. Reading a single statement
 * combines its row with the person's right to edit, the next version and the names behind the user
 * ids. Both saves send along the state they began from and the id of this page. The operations on
 * risk assessments are inherited, so callers use one exported instance for both.
 */
import { backendService } from '@/core/backendService'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import type {
  ContextFactor,
  MethodStatement,
  MethodStatementStatus,
  MethodStatementSummary,
  NewMethodStatementInput,
  StoredStatement,
  WorkStep,
} from './methodStatementRecords'
import type { MethodStatementFields } from './methodStatements/methodStatementForm'
import { RiskAssessmentOperations } from './riskAssessmentOperations'
import { userNames } from './userNames'

/**
 * Each "field:column" pair asks the server to return the column under the field's name, so the
 * rows fit MethodStatementSummary without a mapping step. The type is asserted in the calls, not
 * checked, so a field added there has to be added here too.
 */
const SUMMARY =
  `id, title, status, version, isSuperseded:is_superseded, previousVersionId:previous_version_id,
  projectName:project_name, createdAt:created_at` as const

/**
 * Covers the fields of StoredStatement under the same renaming. Here "seen" comes from the column
 * "edits" and is separate from editedAt. The JSON columns, such as workSteps, arrive with the type
 * unknown and need narrowing before use.
 */
const STATEMENT =
  `id, taskId:task_id, title, status, version, isSuperseded:is_superseded, previousVersionId:previous_version_id,
  projectName:project_name, workAreas:work_areas, department, projectDescription:project_description,
  contractorData:contractor_data, responsiblePersons:responsible_persons, workTeam:work_team,
  equipmentPpe:equipment_ppe, workSteps:work_steps, chemicalsUsed:chemicals_used,
  accessEgressMethod:access_egress_method, emergencyProcedures:emergency_procedures, requiredPpe:required_ppe,
  vehicleTrafficRequirements:vehicle_traffic_requirements,
  wasteManagementRequirements:waste_management_requirements, environmentalControls:environmental_controls,
  temporaryRequirements:temporary_requirements, otherNotes:other_notes, clientRequirements:client_requirements,
  requiredPermitActivityKeys:required_permit_activity_keys, formDetails:form_details, reviewedBy:reviewed_by,
  reviewedAt:reviewed_at, approvedBy:approved_by, approvedAt:approved_at, revisionReason:revision_reason,
  createdAt:created_at, approvalLevel:approval_level, finalApproverId:final_approver_id, createdBy:created_by,
  editedAt:edited_at, seen:edits` as const

export const STATEMENT_NOT_FOUND = 'Method statement not found.'

const backend = backendService({ unavailable: 'Method statement service unavailable.' })

/** Names this page among all that somebody has open, in another tab or on another device. */
const PAGE = crypto.randomUUID()

/**
 * Stored steps are JSON and may lack the two lists, whatever the type says. Empty lists stand in
 * for them, so that code which loops over activities or factors doesn't meet undefined.
 */
const toWorkStep = (step: WorkStep): WorkStep => ({
  ...step,
  activityKeys: step.activityKeys ?? [],
  contextFactors: step.contextFactors ?? [],
})

/** Method statements, and the assessments of their risks. */
class MethodStatementRepository extends RiskAssessmentOperations {
  listMethodStatements() {
    return backend.list<MethodStatementSummary>((client) =>
      client.from('safety_method_statements').select(SUMMARY).order('created_at', { ascending: false }),
    )
  }

  /**
   * Sorted by version, highest first, unlike listMethodStatements, which sorts by the time of
   * creation.
   */
  listByTask(taskId: string) {
    return backend.list<MethodStatementSummary>((client) =>
      client
        .from('safety_method_statements')
        .select(SUMMARY)
        .eq('task_id', taskId)
        .order('version', { ascending: false }),
    )
  }

  /**
   * Works in two rounds: the row first, because the user ids needed for the names are in it, then
   * three lookups side by side. A failed first read is returned as it is, and an empty one becomes
   * STATEMENT_NOT_FOUND.
   */
  async getMethodStatement(id: string): Promise<ServiceResult<MethodStatement>> {
    // With limit(1) an unknown id yields an empty list instead of an error, which lets the code
    // below tell "not found" from a failed request.
    const found = await backend.ask<StoredStatement[]>((client) =>
      client.from('safety_method_statements').select(STATEMENT).eq('id', id).limit(1),
    )
    if (!found.success) return found
    const [stored] = found.data ?? []
    if (!stored) return fail(STATEMENT_NOT_FOUND)
    // Takes the untyped steps out of the row, so that the spread below can't carry them into the
    // result in place of the converted ones.
    const { workSteps, ...statement } = stored
    // The success of the right and next-version lookups isn't examined, so the statement still
    // opens when one of them answers with a failure. No data for the right gives canEdit false,
    // and no data for the next version gives a null nextVersionId.
    const [right, next, names] = await Promise.all([
      backend.call<boolean>('norva_site_safety_can_edit_record', { p_type: 'METHOD_STATEMENT', p_id: id }),
      backend.ask<{ id: string }[]>((client) =>
        client.from('safety_method_statements').select('id').eq('previous_version_id', id).limit(1),
      ),
      userNames(backend, [statement.finalApproverId, statement.createdBy, statement.approvedBy]),
    ])
    return ok({
      ...statement,
      workSteps: ((workSteps as WorkStep[] | null) ?? []).map(toWorkStep),
      finalApproverName: names.get(statement.finalApproverId) ?? null,
      createdByName: names.get(statement.createdBy) ?? null,
      approvedByName: names.get(statement.approvedBy) ?? null,
      nextVersionId: next.data?.[0]?.id ?? null,
      canEdit: right.data === true,
    })
  }

  /**
   * Goes through callOnce, as this request names no existing record that a repeat could fall back
   * on. The optional texts become null because a key with the value undefined is dropped from
   * JSON, and the procedure would then not receive that argument.
   */
  createMethodStatement({ title, projectName, workAreas, projectDescription }: NewMethodStatementInput) {
    return backend.callOnce<{ methodStatementId: string }>(
      'create_norva_site_safety_method_statement',
      {
        p_title: title,
        p_project_name: projectName ?? null,
        p_work_areas: workAreas ?? null,
        p_project_description: projectDescription ?? null,
      },
      { unconfirmed: 'Unable to create this method statement.' },
    )
  }

  draftFromTask(taskId: string, title: string) {
    return backend.callOnce<{ methodStatementId: string }>(
      'draft_norva_site_safety_method_statement',
      { p_task_id: taskId, p_title: title },
      { unconfirmed: 'Unable to draft this method statement.' },
    )
  }

  /** Answers the state that the next save begins from. */
  updateMethodStatement(id: string, fields: MethodStatementFields, seen: string | null = null) {
    // Sends the state that the save began from and the id of this page. The caller must keep the
    // editedAt from the answer and pass it as seen the next time, or its next save names an
    // outdated state.
    return backend.call<{ editedAt: string }>(
      'update_norva_site_safety_method_statement',
      { p_method_statement_id: id, p_fields: fields, p_seen: seen, p_page: PAGE },
      { unconfirmed: 'Unable to update this method statement.' },
    )
  }

  /** Replaces all steps by these, in their order. */
  saveWorkSteps(id: string, steps: readonly WorkStep[], seen: string | null = null) {
    // The sequenceNo of each step is left out, so the position in the array alone carries the
    // order: callers must pass the steps already sorted. A step that was never saved goes without
    // an id.
    return backend.call(
      'save_norva_site_safety_method_statement_steps',
      {
        p_method_statement_id: id,
        p_steps: steps.map(
          ({ id: stepId, description, activityKeys, contextFactors, equipment, location, notes }) => ({
            id: stepId,
            description,
            activityKeys: activityKeys ?? [],
            contextFactors: contextFactors ?? [],
            equipment,
            location,
            notes,
          }),
        ),
        p_seen: seen,
        p_page: PAGE,
      },
      {
        unconfirmed: 'Unable to save the work steps.',
        // Unwraps the answer, so callers receive the list of steps itself and not the object
        // around it.
        gives: ({ workSteps }: { workSteps: WorkStep[] }) => workSteps,
      },
    )
  }

  transitionStatus(
    id: string,
    status: MethodStatementStatus,
    reason: string | null = null,
    seen: object | null = null,
  ) {
    // Here seen is an object, not the string that the two saves take, and no page id is sent.
    return backend.call<{ newStatus: string }>(
      'transition_norva_site_safety_method_statement_status',
      { p_method_statement_id: id, p_new_status: status, p_reason: reason, p_seen: seen },
      { unconfirmed: "Unable to change this method statement's status." },
    )
  }

  reviseApproved(id: string, reason: string) {
    // Answers the id of a different statement, the new version, so the caller has to move on to
    // that one instead of reading the old id again.
    return backend.call<{ newMethodStatementId: string }>(
      'revise_norva_site_safety_method_statement',
      { p_method_statement_id: id, p_reason: reason },
      { unconfirmed: 'Unable to revise this method statement.' },
    )
  }

  listContextFactors() {
    return backend.ask<ContextFactor[]>((client) =>
      client
        .from('safety_context_factors')
        .select(
          `key, category, nameEn:name_en, nameAr:name_ar, keywordsEn:keywords_en, keywordsAr:keywords_ar,
          sourceTitle:source_title`,
        )
        .order('sort_order'),
    )
  }
}

export const methodStatementRepository = new MethodStatementRepository()
