/*
 * Builds the lifting form and its one governed check, of the tension in a sling. The figure set on
 * the legs field is the calculator's constant, so the two stay in step.
 */
import { MOST_LEGS_THAT_SHARE_A_LOAD } from './calculators/lifting'
import { activityForm, check } from './forms/activityForm'
import { atLeastOne, positive, upTo } from './forms/admitted'
import { count, number } from './forms/fields'

export const NewLiftingTaskPage = activityForm({
  activity: 'LIFTING',
  title: 'newLiftingTaskTitle',
  subtitle: 'newLiftingTaskSubtitle',
  fields: {
    loadKg: number('loadKgLabel'),
    legs: count('legsLabel', undefined, { start: '2', above: [MOST_LEGS_THAT_SHARE_A_LOAD, 'legsCounted'] }),
    legAngleFromHorizontalDeg: number('legAngleLabel', 'legAngleHelper'),
    ratedCapacityPerLegKg: number('ratedCapacityLabel', 'ratedCapacityHelper'),
  },
  context: (lift) => lift,
  // The angle has to be above 0, because a level leg could not hold up a load at any finite
  // tension, and 90 is a vertical leg. The capacity is an extra, as tension does not depend on it.
  checks: ({ loadKg, legs, legAngleFromHorizontalDeg, ratedCapacityPerLegKg }) => [
    check({
      kind: 'slingTension',
      needs: {
        loadKg: positive(loadKg),
        legs: atLeastOne(legs),
        legAngleFromHorizontalDeg: positive(upTo(90)(legAngleFromHorizontalDeg)),
      },
      alsoTakes: [{ ratedCapacityPerLegKg }],
      isGoverned: true,
    }),
  ],
})
