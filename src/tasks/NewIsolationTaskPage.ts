import { atLeastOne, notNegative } from './forms/admitted'
import { count, onOff } from './forms/fields'
import { newTaskPage } from './forms/newTaskPage'

export const NewIsolationTaskPage = newTaskPage({
  activity: 'ISOLATION',
  title: 'newIsolationTaskTitle',
  subtitle: 'newIsolationTaskSubtitle',
  fields: {
    energySourceCount: count('energySourceCountLabel', 'energySourceCountHelper'),
    crewCount: count('crewCountLabel', undefined, { start: '1' }),
    groupLockoutRequired: onOff('groupLockoutLabel', 'groupLockoutHelper'),
  },
  context: ({ energySourceCount, crewCount, groupLockoutRequired }) => ({
    energySourceCount: notNegative(energySourceCount),
    crewCount: atLeastOne(crewCount),
    groupLockoutRequired,
  }),
})
