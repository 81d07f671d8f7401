/*
 * Reads the status changes of one task and puts the reviewer's name in place of the id. The
 * reviews come first, since their ids are what the people lookup asks for, and a failure of either
 * read fails the history.
 */
import { lookUpPeople } from '@/core/lookUp'
import { ok, type ServiceResult } from '@/core/serviceResult'
import type { TaskReviewEntry } from './records'
import { tasks } from './services'

interface ReviewRow extends Omit<TaskReviewEntry, 'reviewerName'> {
  reviewerId: string | null
}

/** How a task moved from status to status, oldest first, with who moved it. */
export async function getTaskReviewHistory(taskId: string): Promise<ServiceResult<TaskReviewEntry[]>> {
  const reviews = await tasks.ask<ReviewRow[]>((client) =>
    client
      .from('safety_reviews')
      .select(
        `id, kind, previousStatus:previous_status, newStatus:new_status, comment, createdAt:created_at,
        reviewerId:reviewer_id`,
      )
      .eq('task_id', taskId)
      .order('created_at'),
  )
  if (!reviews.success) return reviews
  const people = await lookUpPeople(
    tasks,
    reviews.data.map(({ reviewerId }) => reviewerId),
  )
  if (!people.success) return people
  // An entry without a reviewer, or with one the lookup did not find, stays in the history with a
  // null name.
  return ok(
    reviews.data.map(({ reviewerId, ...review }) => ({
      ...review,
      reviewerName: people.data.get(reviewerId)?.fullName ?? null,
    })),
  )
}
