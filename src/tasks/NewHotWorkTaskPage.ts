import { hotWorkFireWatch } from './calculators/hotWork'
import { check } from './forms/activityForm'
import { notNegative } from './forms/admitted'
import { number, onOff } from './forms/fields'
import { newTaskPage } from './forms/newTaskPage'

export const NewHotWorkTaskPage = newTaskPage({
  activity: 'HOT_WORK',
  title: 'newHotWorkTaskTitle',
  subtitle: 'newHotWorkTaskSubtitle',
  fields: {
    nearestCombustibleDistanceM: number('nearestCombustibleLabel', 'nearestCombustibleHelper'),
    wallOrFloorOpeningsWithinRadius: onOff('wallOpeningsLabel'),
    combustibleConstructionContact: onOff('combustibleContactLabel'),
  },
  context: (surroundings) => surroundings,
  checks: ({ nearestCombustibleDistanceM, ...dangers }) => [
    check({
      kind: 'hotWorkFireWatch',
      needs: { nearestCombustibleDistanceM: notNegative(nearestCombustibleDistanceM), ...dangers },
      calculate: hotWorkFireWatch,
      isGoverned: true,
    }),
  ],
})
