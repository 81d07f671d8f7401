/*
 * Holds the calls for risk assessments: listing them, reading one in full, generating them, rating
 * and editing their rows, and moving them to another status. Reads select from tables with aliases
 * that match the record types, and writes go through database functions or, for the AI, an invoked
 * function. `getRiskAssessment` is the one that gathers several answers into a single record. Its
 * `seen` value is meant to travel back with a later change of status, so callers should keep it
 * together with what they show.
 */
import { backendService } from '@/core/backendService'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import type { LanguageCode } from '@/core/translations'
import type {
  GeneratedRiskAssessment,
  RiskAssessment,
  RiskAssessmentBrief,
  RiskAssessmentRow,
  RiskAssessmentStatus,
  RiskAssessmentSummary,
  RiskRowApplicability,
  RiskRowUpdate,
  RowRating,
} from './riskAssessmentRecords'
import { userNames } from './userNames'

/**
 * Each alias must match a field of `RiskAssessmentSummary`. The table's own `title` is read as
 * `methodStatementTitle`, since a summary has no other title.
 */
const SUMMARY =
  `id, status, isStale:is_stale, generatedBy:generated_by, aiProvider:ai_provider, aiModel:ai_model,
  createdAt:created_at, methodStatementId:method_statement_id, methodStatementVersion:method_statement_version, project,
  methodStatementTitle:title` as const

/**
 * These fields make up `StoredAssessment`. The `edits` column is read as `seen`, which
 * `transitionRiskAssessmentStatus` can hand back as `p_seen`.
 */
const ASSESSMENT =
  `id, methodStatementId:method_statement_id, methodStatementVersion:method_statement_version, status,
  isStale:is_stale, contractor, workArea:work_area, project, assessmentDate:assessment_date, generatedBy:generated_by,
  aiProvider:ai_provider, aiModel:ai_model, approvedAt:approved_at, approvalLevel:approval_level,
  finalApproverId:final_approver_id, createdBy:created_by, approvedBy:approved_by, seen:edits,
  methodStatementTitle:title` as const

/**
 * The last entry embeds the linked record of `safety_hazards` as `hazard`, beside the copies that
 * the row itself holds. `toRow` folds the two together, so `hazard` does not reach the callers.
 */
const ROW = `id, sequenceNo:sequence_no, workStepRef:work_step_ref, associatedTask:associated_task,
  personsExposed:persons_exposed, hazardClassification:hazard_classification,
  hazardIdentification:hazard_identification, hazardImpact:hazard_impact, initialSeverity:initial_severity,
  initialLikelihood:initial_likelihood, initialRiskLevel:initial_risk_level, controlType:control_type,
  controlMeasures:control_measures, finalSeverity:final_severity, finalLikelihood:final_likelihood,
  finalRiskLevel:final_risk_level, stepId:step_id, stepSequenceNo:step_sequence_no, activityKey:activity_key,
  hazardCode:factor_hazard_code, hazardTitleAr:hazard_title_ar, hazardDescriptionAr:hazard_description_ar,
  controlSuggestions:control_suggestions, requirementRefs:requirement_refs, applicability,
  applicabilityNote:applicability_note, aiSuggested:ai_suggested, aiNotInLibrary:ai_not_in_library,
  aiRationale:ai_rationale, suggestedInitialSeverity:suggested_initial_severity,
  suggestedInitialLikelihood:suggested_initial_likelihood, suggestedFinalSeverity:suggested_final_severity,
  suggestedFinalLikelihood:suggested_final_likelihood, suggestedControlMeasures:suggested_control_measures,
  factorKey:factor_key, defaultSeverity:default_severity, ratingBasis:rating_basis, ratingNote:rating_note,
  hazard:safety_hazards(code, titleAr:title_ar, descriptionAr:description_ar)` as const

/**
 * What the table alone can give. The fields left out are filled in by `getRiskAssessment` from its
 * other requests, and `approvedBy` is an id that is needed only to look up a name.
 */
interface StoredAssessment extends Omit<
  RiskAssessment,
  'finalApproverName' | 'createdByName' | 'approvedByName' | 'aiRejection' | 'canEdit' | 'rows'
> {
  approvedBy: string | null
}

/** What somebody has said of a model's output, as far as an approval needs it. */
interface AiReview {
  /**
   * Null here is not a rejection: only the exact value REJECTED is picked out by
   * `getRiskAssessment`.
   */
  reviewDecision: string | null
  reviewerName: string | null
  reviewNote: string | null
}

interface StoredRow extends RiskAssessmentRow {
  /**
   * Null for a row that is linked to no hazard of the library; the row's own code and Arabic texts
   * are then used.
   */
  hazard: { code: string; titleAr: string; descriptionAr: string } | null
}

const backend = backendService({ unavailable: 'Risk assessment service unavailable.' })

/** What the hazard library says now goes before the row's own copy. */
const toRow = ({ hazard, ...row }: StoredRow): RiskAssessmentRow => ({
  ...row,
  hazardCode: hazard?.code ?? row.hazardCode,
  hazardTitleAr: hazard?.titleAr ?? row.hazardTitleAr,
  hazardDescriptionAr: hazard?.descriptionAr ?? row.hazardDescriptionAr,
  controlMeasures: row.controlMeasures ?? [],
  controlSuggestions: row.controlSuggestions ?? [],
  requirementRefs: row.requirementRefs ?? [],
  suggestedControlMeasures: row.suggestedControlMeasures ?? [],
})

/**
 * Shared by `updateRiskAssessmentRow` and `setRowApplicability`, so that both report an
 * unconfirmed change in the same words.
 */
const UNSAVED_ROW = 'Unable to update this row.'

/** The half of `methodStatementRepository` that speaks of what can go wrong in each step. */
export class RiskAssessmentOperations {
  listAllRiskAssessments() {
    return backend.list<RiskAssessmentSummary>((client) =>
      client.from('safety_risk_assessments').select(SUMMARY).order('created_at', { ascending: false }),
    )
  }

  /**
   * Reads only the four fields of a brief, for the assessments of one method statement, with the
   * newest first.
   */
  listRiskAssessments(methodStatementId: string) {
    return backend.list<RiskAssessmentBrief>((client) =>
      client
        .from('safety_risk_assessments')
        .select('id, status, isStale:is_stale, createdAt:created_at')
        .eq('method_statement_id', methodStatementId)
        .order('created_at', { ascending: false }),
    )
  }

  /**
   * Works in two rounds: the assessment itself, then its rows, the right to edit, the names and
   * the AI reviews side by side. The second round needs ids and `generatedBy` from the first, so
   * the two cannot be merged into one.
   */
  async getRiskAssessment(id: string): Promise<ServiceResult<RiskAssessment>> {
    const found = await backend.ask<StoredAssessment[]>((client) =>
      client.from('safety_risk_assessments').select(ASSESSMENT).eq('id', id).limit(1),
    )
    if (!found.success) return found
    // The query gives a list even for one id. An empty or null list leaves `stored` undefined,
    // which becomes a failure of its own and not an assessment without content.
    const [stored] = found.data ?? []
    if (!stored) return fail('Risk assessment not found.')
    // Takes the approver's id out, so that the spread below does not carry it into the result;
    // only the name goes on.
    const { approvedBy, ...assessment } = stored
    // After the assessment: its rows may be newer than what `seen` says of them, and never older.
    const [rows, right, names, reviews] = await Promise.all([
      backend.list<StoredRow>((client) =>
        client
          .from('safety_risk_assessment_rows')
          .select(ROW)
          .eq('risk_assessment_id', id)
          .order('sequence_no'),
      ),
      backend.call<boolean>('norva_site_safety_can_edit_record', { p_type: 'RISK_ASSESSMENT', p_id: id }),
      userNames(backend, [assessment.finalApproverId, assessment.createdBy, approvedBy]),
      assessment.generatedBy === 'AI'
        ? backend.call<{ records: AiReview[] }>('list_norva_site_safety_ai_provenance', { p_record_id: id })
        : ok({ records: [] }),
    ])
    // Without rows there is nothing to show, so that failure is passed on.
    if (!rows.success) return rows
    // Unreadable reviews also stop the read, because going on would look as if nobody had rejected
    // the model's output. An assessment not made by AI has an empty list here and passes.
    if (!reviews.success) return reviews
    // The other two answers may fail without stopping the read. A right that is not plainly true
    // counts as no right to edit, and a name that was not found becomes null. Of several
    // rejections, the first in the list is shown.
    return ok({
      ...assessment,
      finalApproverName: names.get(assessment.finalApproverId) ?? null,
      createdByName: names.get(assessment.createdBy) ?? null,
      approvedByName: names.get(approvedBy) ?? null,
      aiRejection: reviews.data.records.find(({ reviewDecision }) => reviewDecision === 'REJECTED') ?? null,
      canEdit: right.data === true,
      rows: rows.data.map(toRow),
    })
  }

  /**
   * Needs only the id of the method statement; the answer gives the new assessment's id and the
   * number of its rows.
   */
  generateRiskAssessment(methodStatementId: string) {
    return backend.callOnce<GeneratedRiskAssessment>(
      'generate_norva_site_safety_risk_assessment',
      { p_method_statement_id: methodStatementId },
      { unconfirmed: 'Unable to generate a risk assessment.' },
    )
  }

  /** Takes a minute or two: a model judges each step. */
  generateWithAi(methodStatementId: string, provider: string, language: LanguageCode) {
    // Unlike the other writes, this one goes to an invoked function and not to a database
    // function, so its parameters have no `p_` prefix.
    return backend.invoke<GeneratedRiskAssessment, GeneratedRiskAssessment>(
      'ai-risk-assessment',
      { methodStatementId, provider, language },
      {
        unconfirmed: 'The AI risk assessment could not be generated.',
        // Only tells the compiler the type; the answer is not checked or changed at run time.
        gives: (answer) => answer as GeneratedRiskAssessment,
      },
    )
  }

  /** Of a row as it was `read`, only what is changed is sent: what others have changed since stays. */
  rateRow(rowId: string, { controlMeasures, reason, ...numbers }: RowRating, read?: RiskAssessmentRow) {
    // Null stands for a number that was not touched. With a stored severity of 4, a form that
    // still says 4 sends null, and one that says 5 sends 5. Without `read` there is nothing to
    // compare with, so all four numbers are sent.
    const changed = (name: keyof typeof numbers) => (numbers[name] === read?.[name] ? null : numbers[name])
    // Measures are not compared here: the whole new list is sent along with the list as it was
    // read, or null where no row was given. An empty reason is turned into null.
    return backend.act(
      'rate_norva_site_safety_risk_row',
      {
        p_row_id: rowId,
        p_initial_severity: changed('initialSeverity'),
        p_initial_likelihood: changed('initialLikelihood'),
        p_final_severity: changed('finalSeverity'),
        p_final_likelihood: changed('finalLikelihood'),
        p_control_measures: controlMeasures,
        p_reason: reason || null,
        p_measures_before: read?.controlMeasures ?? null,
      },
      { unconfirmed: 'Unable to save this row.' },
    )
  }

  /**
   * A field that is left out and one that is null are both sent as null. An empty text or an empty
   * list is not null and is sent as it is, because `??` replaces only null and undefined.
   */
  updateRiskAssessmentRow(rowId: string, update: RiskRowUpdate) {
    return backend.act(
      'update_norva_site_safety_risk_assessment_row',
      {
        p_row_id: rowId,
        p_persons_exposed: update.personsExposed ?? null,
        p_hazard_classification: update.hazardClassification ?? null,
        p_hazard_identification: update.hazardIdentification ?? null,
        p_hazard_impact: update.hazardImpact ?? null,
        p_initial_severity: update.initialSeverity ?? null,
        p_initial_likelihood: update.initialLikelihood ?? null,
        p_control_type: update.controlType ?? null,
        p_control_measures: update.controlMeasures ?? null,
        p_final_severity: update.finalSeverity ?? null,
        p_final_likelihood: update.finalLikelihood ?? null,
      },
      { unconfirmed: UNSAVED_ROW },
    )
  }

  /**
   * The answer replaces nothing on the page by itself; callers have to read the assessment again
   * to see it stored. Without a note, null is sent.
   */
  setRowApplicability(rowId: string, applicability: RiskRowApplicability, note: string | null = null) {
    return backend.act(
      'set_norva_site_safety_risk_row_applicability',
      { p_row_id: rowId, p_applicability: applicability, p_note: note },
      { unconfirmed: UNSAVED_ROW },
    )
  }

  /**
   * Sends the row's id alone. The suggested numbers and measures are not passed from the page, so
   * edits that are not saved there play no part in this call.
   */
  acceptAiSuggestion(rowId: string) {
    return backend.act(
      'accept_norva_site_safety_ai_row_suggestion',
      { p_row_id: rowId },
      { unconfirmed: 'Unable to accept this suggestion.' },
    )
  }

  acceptAllCandidates(riskAssessmentId: string) {
    return backend.call(
      'accept_all_norva_site_safety_ra_candidates',
      { p_risk_assessment_id: riskAssessmentId },
      {
        unconfirmed: 'Unable to accept the candidates.',
        // Makes sure that callers get a number: a count that arrives as the text "7" becomes 7.
        gives: ({ accepted }: { accepted: number }) => ({ accepted: Number(accepted) }),
      },
    )
  }

  /** Gives each hazard without controls all that the library has against it. */
  applyLibraryControls(riskAssessmentId: string, language: LanguageCode) {
    // The language goes along because the library holds its controls in more than one.
    return backend.call(
      'apply_norva_site_safety_library_controls',
      { p_risk_assessment_id: riskAssessmentId, p_lang: language },
      {
        unconfirmed: 'Unable to apply the library controls.',
        // Converts the count as `acceptAllCandidates` does, under the name `updated`.
        gives: ({ updated }: { updated: number }) => ({ updated: Number(updated) }),
      },
    )
  }

  /**
   * `seen` should be the value that came with the assessment on the page, not one read afresh,
   * since it stands for what the person had in view when deciding. Left out, it is sent as null.
   */
  transitionRiskAssessmentStatus(
    riskAssessmentId: string,
    status: RiskAssessmentStatus,
    seen: object | null = null,
  ) {
    return backend.call<{ newStatus: string }>(
      'transition_norva_site_safety_risk_assessment_status',
      { p_risk_assessment_id: riskAssessmentId, p_new_status: status, p_seen: seen },
      { unconfirmed: "Unable to change this risk assessment's status." },
    )
  }

  /** For the head of a document, which can do without it. */
  async organizationName(): Promise<string | null> {
    // No result is returned on failure, only null, so a document can still be made without a name.
    // The same null stands for an empty answer.
    const found = await backend.ask<{ name: string }[]>((client) =>
      client.from('organizations').select('name').limit(1),
    )
    return found.data?.[0]?.name ?? null
  }
}
