/*
 * Builds the working at height form and its two governed checks. The working height alone feeds
 * the check of whether fall protection is called for, and the other six distances feed the check
 * of the fall clearance.
 */
import { activityForm, check } from './forms/activityForm'
import { allNotNegative, notNegative, positive } from './forms/admitted'
import { number } from './forms/fields'

export const NewWorkingAtHeightTaskPage = activityForm({
  activity: 'WORKING_AT_HEIGHT',
  title: 'newWorkingAtHeightTaskTitle',
  subtitle: 'newWorkingAtHeightTaskSubtitle',
  fields: {
    workingHeightM: number('workingHeightLabel', 'workingHeightHelper'),
    freeFallDistanceM: number('freeFallLabel', 'freeFallHelper'),
    decelerationDistanceM: number('decelerationLabel', 'decelerationHelper'),
    workerHeightM: number('workerHeightLabel'),
    dRingAndHarnessStretchM: number('dRingStretchLabel'),
    safetyFactorM: number('safetyFactorLabel'),
    availableClearanceM: number('availableClearanceLabel', 'availableClearanceHelper', {
      above: [50, 'inMetres'],
    }),
  },
  // The working height is left out, as it serves only its check. The others are listed by name, so
  // a new distance has to be added here.
  context: (height) => ({
    freeFallDistanceM: height.freeFallDistanceM,
    decelerationDistanceM: height.decelerationDistanceM,
    workerHeightM: height.workerHeightM,
    dRingAndHarnessStretchM: height.dRingAndHarnessStretchM,
    safetyFactorM: height.safetyFactorM,
    availableClearanceM: height.availableClearanceM,
  }),
  // The checks share no input, so a blank clearance figure does not hold back the first. The
  // worker's height has to be above 0; the other distances may be 0, as an available clearance of
  // 0 is a finding and not a blank.
  checks: ({ workingHeightM, workerHeightM, ...distances }) => [
    check({
      kind: 'fallProtectionTrigger',
      needs: { workingHeightM: notNegative(workingHeightM) },
      isGoverned: true,
    }),
    check({
      kind: 'fallClearance',
      needs: {
        ...allNotNegative(distances, [
          'freeFallDistanceM',
          'decelerationDistanceM',
          'dRingAndHarnessStretchM',
          'safetyFactorM',
          'availableClearanceM',
        ]),
        workerHeightM: positive(workerHeightM),
      },
      isGoverned: true,
    }),
  ],
})
