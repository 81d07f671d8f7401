import type { ActionDetails, CorrectiveAction } from '@/registers/correctiveActionService'

/** An action as its form holds it: an empty text for none. */
export const EMPTY_ACTION = {
  title: '',
  actionType: 'CORRECTIVE',
  priority: 'MEDIUM',
  assignedUserId: '',
  dueDate: '',
  projectId: '',
  description: '',
}
export type ActionFields = typeof EMPTY_ACTION

export const fieldsOf = (action: CorrectiveAction): ActionFields => ({
  title: action.title,
  actionType: action.actionType,
  priority: action.priority,
  assignedUserId: action.assignedUserId ?? '',
  dueDate: action.dueDate ?? '',
  projectId: action.projectId ?? '',
  description: action.description ?? '',
})

export const detailsOf = (fields: ActionFields): ActionDetails => ({
  title: fields.title,
  description: fields.description,
  actionType: fields.actionType as CorrectiveAction['actionType'],
  priority: fields.priority as CorrectiveAction['priority'],
  assignedUserId: fields.assignedUserId || null,
  dueDate: fields.dueDate || null,
  projectId: fields.projectId || null,
})

/** What a form has changed, so that nothing is sent over what a colleague has changed since. */
export function changesIn(action: CorrectiveAction, fields: ActionFields): ActionDetails {
  const before = fieldsOf(action)
  const isChanged = ([name]: [string, unknown]) =>
    fields[name as keyof ActionFields] !== before[name as keyof ActionFields]
  return Object.fromEntries(Object.entries(detailsOf(fields)).filter(isChanged))
}
