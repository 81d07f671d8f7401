/*
 * Builds the scaffold form and its one governed check, which needs all four measurements. The two
 * heights have longer names in the form and the check than in what is recorded.
 */
import { activityForm, check } from './forms/activityForm'
import { notNegative, positive } from './forms/admitted'
import { number } from './forms/fields'

export const NewScaffoldingTaskPage = activityForm({
  activity: 'SCAFFOLDING',
  title: 'newScaffoldingTaskTitle',
  subtitle: 'newScaffoldingTaskSubtitle',
  fields: {
    maxIntendedLoadKg: number('maxIntendedLoadLabel'),
    ratedCapacityKg: number('ratedCapacityScaffoldLabel', 'ratedCapacityScaffoldHelper'),
    platformHeightAboveLowerLevelM: number('platformHeightLabel', 'platformHeightHelper', {
      name: 'platformHeightM',
    }),
    accessPointHeightDifferenceM: number('accessHeightDiffLabel', 'accessHeightDiffHelper', {
      name: 'accessHeightDiffM',
    }),
  },
  context: (scaffold) => scaffold,
  // The loads have to be above 0, while a height of 0 is admitted, as for a platform at the lower
  // level.
  checks: (scaffold) => [
    check({
      kind: 'scaffoldCompliance',
      needs: {
        maxIntendedLoadKg: positive(scaffold.maxIntendedLoadKg),
        ratedCapacityKg: positive(scaffold.ratedCapacityKg),
        platformHeightAboveLowerLevelM: notNegative(scaffold.platformHeightAboveLowerLevelM),
        accessPointHeightDifferenceM: notNegative(scaffold.accessPointHeightDifferenceM),
      },
      isGoverned: true,
      // Renames the two heights and leaves the loads alone, so platformHeightAboveLowerLevelM: 3
      // comes out as platformHeightM: 3. The short names are those given as name in the fields, so
      // change them together.
      recorded: ({
        platformHeightAboveLowerLevelM: platformHeightM,
        accessPointHeightDifferenceM: accessHeightDiffM,
        ...loads
      }) => ({ ...loads, platformHeightM, accessHeightDiffM }),
    }),
  ],
})
