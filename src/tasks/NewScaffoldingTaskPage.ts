import { scaffoldCompliance } from './calculators/scaffold'
import { check } from './forms/activityForm'
import { notNegative, positive } from './forms/admitted'
import { number } from './forms/fields'
import { newTaskPage } from './forms/newTaskPage'

interface Scaffold {
  maxIntendedLoadKg: number
  ratedCapacityKg: number
  platformHeightM: number
  accessHeightDiffM: number
}

/** The task's context and the calculator call the heights by longer names than the form and the recorded inputs. */
const withLongNames = <Height>({
  platformHeightM,
  accessHeightDiffM,
  ...loads
}: Record<keyof Scaffold, Height>) => ({
  ...loads,
  platformHeightAboveLowerLevelM: platformHeightM,
  accessPointHeightDifferenceM: accessHeightDiffM,
})

export const NewScaffoldingTaskPage = newTaskPage({
  activity: 'SCAFFOLDING',
  title: 'newScaffoldingTaskTitle',
  subtitle: 'newScaffoldingTaskSubtitle',
  fields: {
    maxIntendedLoadKg: number('maxIntendedLoadLabel'),
    ratedCapacityKg: number('ratedCapacityScaffoldLabel', 'ratedCapacityScaffoldHelper'),
    platformHeightM: {
      ...number('platformHeightLabel', 'platformHeightHelper'),
      storedAs: 'platformHeightAboveLowerLevelM',
    },
    accessHeightDiffM: {
      ...number('accessHeightDiffLabel', 'accessHeightDiffHelper'),
      storedAs: 'accessPointHeightDifferenceM',
    },
  },
  context: withLongNames,
  checks: ({ maxIntendedLoadKg, ratedCapacityKg, platformHeightM, accessHeightDiffM }) => [
    check({
      kind: 'scaffoldCompliance',
      needs: {
        maxIntendedLoadKg: positive(maxIntendedLoadKg),
        ratedCapacityKg: positive(ratedCapacityKg),
        platformHeightM: notNegative(platformHeightM),
        accessHeightDiffM: notNegative(accessHeightDiffM),
      },
      calculate: (scaffold: Scaffold, limits) => scaffoldCompliance(withLongNames(scaffold), limits),
      isGoverned: true,
    }),
  ],
})
