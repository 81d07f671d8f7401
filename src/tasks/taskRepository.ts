import { createTask } from './repository/createTask'
import { listOrganizationEvidence } from './repository/organizationEvidence'
import { completeTask, getTask, listTasks } from './repository/readTasks'
import { recordCalculation } from './repository/recordCalculation'
import type { RequirementDecision, SafetyActivity, TaskAnalysisResult } from './repository/records'
import { getTaskReviewHistory } from './repository/reviewHistory'
import { analysis, qrCodes, tasks } from './repository/services'
import { findSimilarApprovedTasks } from './repository/similarTasks'
import { getEvidenceSignedUrl, getTaskEvidence, uploadTaskEvidence } from './repository/taskEvidence'
import { onServer } from './repository/whereabouts'

export type * from './repository/records'

const toAnalysis = (answer: Partial<TaskAnalysisResult> | null): TaskAnalysisResult => ({
  candidatesRetrieved: answer?.candidatesRetrieved ?? 0,
  suggestionsCreated: answer?.suggestionsCreated ?? 0,
  externalAdded: answer?.externalAdded ?? 0,
  web: answer?.web ?? false,
  provider: answer?.provider ?? null,
  sources: Array.isArray(answer?.sources) ? answer.sources : [],
})

/** Safety tasks, on the server and on this device. What needs the server refuses at once without a network. */
class TaskRepository {
  readonly createTask = createTask
  readonly recordCalculation = recordCalculation
  readonly listTasks = listTasks
  readonly getTask = getTask
  readonly completeTask = completeTask
  readonly uploadTaskEvidence = uploadTaskEvidence
  readonly getEvidenceSignedUrl = getEvidenceSignedUrl
  readonly getTaskEvidence = getTaskEvidence
  readonly listOrganizationEvidence = listOrganizationEvidence
  readonly getTaskReviewHistory = getTaskReviewHistory
  readonly findSimilarApprovedTasks = findSimilarApprovedTasks

  /** Has the organisation's AI provider suggest requirements, which `getTask` then gives. */
  analyzeTask(taskId: string, language = 'ar') {
    return onServer(
      {
        taskId,
        offline: "Analysis needs a connection - this will be available once you're back online.",
        unsynced: 'Sync this task first - analysis needs the task to exist on the server.',
      },
      () =>
        analysis.invoke(
          'analyze-safety-task',
          { taskId, language: language.startsWith('en') ? 'en' : 'ar', web: true },
          { refused: 'Unable to analyze this task.', gives: toAnalysis },
        ),
    )
  }

  decideRequirement(suggestionId: string, decision: RequirementDecision) {
    return onServer(
      {
        offline:
          "Reviewing this suggestion needs a connection - this will be available once you're back online.",
      },
      () =>
        tasks.act(
          'decide_norva_site_safety_task_requirement',
          { p_task_requirement_id: suggestionId, p_decision: decision },
          { unconfirmed: 'Unable to record this decision.' },
        ),
    )
  }

  transitionStatus(taskId: string, status: string, comment: string | null = null) {
    return onServer(
      {
        taskId,
        offline: "Changing status needs a connection - this will be available once you're back online.",
        unsynced: 'Sync this task first - its review workflow starts once the server has it.',
      },
      () =>
        tasks.call(
          'transition_norva_site_safety_task_status',
          { p_task_id: taskId, p_new_status: status, p_comment: comment },
          {
            unconfirmed: "Unable to change this task's status.",
            gives: ({ previousStatus, newStatus }: { previousStatus: string; newStatus: string }) => ({
              previousStatus,
              newStatus,
            }),
          },
        ),
    )
  }

  issueTaskQrToken(taskId: string) {
    return onServer(
      {
        taskId,
        offline: "Generating a QR code needs a connection - this will be available once you're back online.",
        unsynced: 'Sync this task first - its QR code links to the server record.',
      },
      () =>
        qrCodes.call(
          'issue_norva_site_safety_qr_token',
          { p_entity_type: 'TASK', p_entity_id: taskId },
          {
            unconfirmed: 'Unable to issue a QR code for this task.',
            gives: ({ token }: { token: string }) => ({ token }),
          },
        ),
    )
  }

  listAvailableActivities() {
    return tasks.ask<SafetyActivity[]>((client) =>
      client
        .from('safety_activities')
        .select('activityKey:activity_key, name, nameAr:name_ar')
        .eq('is_available', true)
        .order('name'),
    )
  }
}

export const taskRepository = new TaskRepository()
