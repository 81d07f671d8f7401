/*
 * Builds the isolation form, which runs no checks: what it has to say about the answers comes from
 * asksFor.
 */
import { activityForm } from './forms/activityForm'
import { atLeastOne, notNegative } from './forms/admitted'
import { count, onOff } from './forms/fields'

export const NewIsolationTaskPage = activityForm({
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
  // Each entry is a text key or false. A blank count is not 0, and Number(undefined) is NaN, so
  // blanks ask for nothing. A crew of 3 without group lockout gives needsLockBox; a crew of 1 does
  // not.
  asksFor: ({ energySourceCount, crewCount, groupLockoutRequired }) => ({
    energySourceCount: energySourceCount === 0 && 'needsEnergySource',
    groupLockoutRequired: Number(crewCount) > 1 && groupLockoutRequired === false && 'needsLockBox',
  }),
})
