/** Who of the demonstration can be tried, by what they are there. */
export const EMAILS = {
  owner: 'owner@demo.example',
  admin: 'admin@demo.example',
  employee: 'employee@demo.example',
  supervisor: 'supervisor@demo.example',
  reviewer: 'reviewer@demo.example',
  viewer: 'viewer@demo.example',
  workSupervisor: 'work.supervisor@demo.example',
  portal: 'portal@demo.example',
  /** Owns another organisation, and must see and change nothing of this one. */
  neighbour: 'owner@neighbour.example',
}

export type AccountHolder = keyof typeof EMAILS

export const PASSWORD = 'the demonstration'
