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
export type ActionField = keyof typeof EMPTY_ACTION
export const ACTION_FIELDS = Object.keys(EMPTY_ACTION) as ActionField[]

export const CHOSEN = ['assignedUserId', 'dueDate', 'projectId'] as const
