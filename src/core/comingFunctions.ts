/** A field that answers are to have as soon as there are permits: a contractor's portal and profile show it. */
export type ComingField =
  | 'permitNumber'
  | 'permitType'
  | 'area'
  | 'ackRequired'
  | 'acknowledged'
  | 'projectName'
  | 'count'
