/*
 * Builds the ladder form from one duty and the measurements of the ladder's stance, reach and
 * load. setupIn bounds and groups the measurements for both the context and the check. There the
 * ladder's length caps the distance of its foot: at a length of 6, a distance of 7 is over the
 * cap. While the length is blank the cap is Infinity, so the distance is not turned down for that.
 */
import { activityForm, type Answers, check, wholeOf } from './forms/activityForm'
import { notNegative, positive, upTo } from './forms/admitted'
import { box, duty, number } from './forms/fields'

const fields = {
  competentPersonInspectionCompleted: duty('lsInspectionLabel', 'lsInspectionHelper'),
  workingLengthM: number('lsWorkingLengthLabel', 'lsWorkingLengthHelper'),
  baseDistanceM: number('lsBaseDistanceLabel', 'lsBaseDistanceHelper'),
  landingExtensionM: number('lsLandingExtensionLabel', 'lsLandingExtensionHelper', {
    above: [5, 'inMetres'],
  }),
  ratedCapacityKg: number('lsRatedCapacityLabel', 'lsRatedCapacityHelper'),
  maxIntendedLoadKg: number('lsMaxIntendedLoadLabel', 'lsMaxIntendedLoadHelper'),
  isExtraHeavyDutyType1A: box('lsType1ALabel', 'lsType1AHelper'),
}

/** How it stands, how far it reaches and what it carries: each can be checked alone. */
const setupIn = (ladder: Answers<typeof fields>) => [
  {
    workingLengthM: positive(ladder.workingLengthM),
    // The foot cannot be further away than the ladder is long.
    baseDistanceM: positive(upTo(ladder.workingLengthM ?? Infinity)(ladder.baseDistanceM)),
  },
  { landingExtensionM: notNegative(ladder.landingExtensionM) },
  {
    ratedCapacityKg: positive(ladder.ratedCapacityKg),
    maxIntendedLoadKg: positive(ladder.maxIntendedLoadKg),
    isExtraHeavyDutyType1A: ladder.isExtraHeavyDutyType1A,
  },
]

export const NewLaddersStairwaysTaskPage = activityForm({
  activity: 'LADDERS_STAIRWAYS',
  title: 'newLaddersStairwaysTaskTitle',
  subtitle: 'newLaddersStairwaysTaskSubtitle',
  fields,
  // The inspection is a duty and no part of the setup, so it is named here and does not go to the
  // check.
  context: (ladder) => ({
    competentPersonInspectionCompleted: ladder.competentPersonInspectionCompleted,
    ...wholeOf(setupIn(ladder)),
  }),
  // All three groups are extras, so a ladder with only its loads filled in can still have those
  // looked at.
  checks: (ladder) => [
    check({
      kind: 'ladderSetupCompliance',
      alsoTakes: setupIn(ladder),
      isGoverned: true,
    }),
  ],
})
