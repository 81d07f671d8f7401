/*
 * Builds the manual handling form and passes all six answers to one NIOSH lifting check as needs.
 * The context takes them as given.
 */
import { activityForm, check } from './forms/activityForm'
import { allNotNegative, positive } from './forms/admitted'
import { choice, number } from './forms/fields'

export const NewManualHandlingTaskPage = activityForm({
  activity: 'MANUAL_HANDLING',
  title: 'newManualHandlingTaskTitle',
  subtitle: 'newManualHandlingTaskSubtitle',
  fields: {
    loadKg: number('loadKgLabel'),
    horizontalCm: number('horizontalCmLabel', 'horizontalCmHelper'),
    verticalCm: number('verticalCmLabel', 'verticalCmHelper'),
    verticalTravelCm: number('verticalTravelCmLabel'),
    asymmetryAngleDeg: number('asymmetryAngleDegLabel', undefined, { start: '0' }),
    coupling: choice(
      'couplingLabel',
      { GOOD: 'couplingGood', FAIR: 'couplingFair', POOR: 'couplingPoor' },
      'FAIR',
    ),
  },
  context: (lift) => lift,
  // A height or a twist of 0 is a real answer, as in a lift from the floor or straight ahead, but
  // the load has to be above 0. The four measurements are listed by name, so a new one has to join
  // the list.
  checks: ({ coupling, loadKg, ...hands }) => [
    check({
      kind: 'nioshLift',
      needs: {
        ...allNotNegative(hands, ['horizontalCm', 'verticalCm', 'verticalTravelCm', 'asymmetryAngleDeg']),
        loadKg: positive(loadKg),
        coupling,
      },
    }),
  ],
})
