/*
 * Builds the demolition form from two duties and two measurements, which one governed check
 * judges. The measurements are bounded once for the context and once for the check, so a changed
 * bound has to be changed in both.
 */
import { activityForm, check } from './forms/activityForm'
import { notNegative, upTo } from './forms/admitted'
import { duty, number } from './forms/fields'

/**
 * Vertical, as the chute's angle is measured from the horizontal.
 */
const STEEPEST_DEG = 90

export const NewDemolitionTaskPage = activityForm({
  activity: 'DEMOLITION',
  title: 'newDemolitionTaskTitle',
  subtitle: 'newDemolitionTaskSubtitle',
  fields: {
    engineeringSurveyCompleted: duty('deSurveyLabel', 'deSurveyHelper'),
    utilitiesControlled: duty('deUtilitiesLabel', 'deUtilitiesHelper'),
    dropDistanceM: number('deDropDistanceLabel', 'deDropDistanceHelper'),
    chuteAngleFromHorizontalDeg: number('deChuteAngleLabel', 'deChuteAngleHelper'),
  },
  // The rest holds the two duties. A number added to the form would land there too, without
  // bounds, unless it is picked out by name.
  context: ({ dropDistanceM, chuteAngleFromHorizontalDeg, ...confirmed }) => ({
    ...confirmed,
    dropDistanceM: notNegative(dropDistanceM),
    chuteAngleFromHorizontalDeg: upTo(STEEPEST_DEG)(chuteAngleFromHorizontalDeg),
  }),
  checks: ({ dropDistanceM, chuteAngleFromHorizontalDeg }) => [
    check({
      kind: 'demolitionChuteSafety',
      needs: { dropDistanceM: notNegative(dropDistanceM) },
      alsoTakes: [{ chuteAngleFromHorizontalDeg: upTo(STEEPEST_DEG)(chuteAngleFromHorizontalDeg) }],
      isGoverned: true,
    }),
  ],
})
