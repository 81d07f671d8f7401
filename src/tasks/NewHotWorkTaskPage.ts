/*
 * Builds the hot work form and its one governed check, of the fire watch, which needs all three
 * answers.
 */
import { activityForm, check } from './forms/activityForm'
import { notNegative } from './forms/admitted'
import { number, onOff } from './forms/fields'

export const NewHotWorkTaskPage = activityForm({
  activity: 'HOT_WORK',
  title: 'newHotWorkTaskTitle',
  subtitle: 'newHotWorkTaskSubtitle',
  fields: {
    nearestCombustibleDistanceM: number('nearestCombustibleLabel', 'nearestCombustibleHelper', {
      above: [20, 'inMetres'],
    }),
    wallOrFloorOpeningsWithinRadius: onOff('wallOpeningsLabel'),
    combustibleConstructionContact: onOff('combustibleContactLabel'),
  },
  context: (surroundings) => surroundings,
  // A distance of 0 means that the combustible touches the work, so it is admitted. The two
  // switches travel in dangers, and a switch added to the form would join them.
  checks: ({ nearestCombustibleDistanceM, ...dangers }) => [
    check({
      kind: 'hotWorkFireWatch',
      needs: { nearestCombustibleDistanceM: notNegative(nearestCombustibleDistanceM), ...dangers },
      isGoverned: true,
    }),
  ],
})
