/*
 * Builds the vehicles form from five duties and two dangers, with no measurements and no checks.
 */
import { activityForm } from './forms/activityForm'
import { danger, duty, textsOf } from './forms/fields'

/**
 * A danger takes one text more than a duty, the key of what it asks for.
 */
export const NewVehiclesTaskPage = activityForm({
  activity: 'VEHICLES',
  title: 'newVehiclesTaskTitle',
  subtitle: 'newVehiclesTaskSubtitle',
  fields: {
    preShiftInspectionCompleted: duty(...textsOf('ve.preShiftInspectionCompleted')),
    reverseAlarmOrObserverInPlace: duty(...textsOf('ve.reverseAlarmOrObserverInPlace')),
    seatBeltsFittedAndWorn: duty(...textsOf('ve.seatBeltsFittedAndWorn')),
    ropsFitted: duty(...textsOf('ve.ropsFitted')),
    pedestrianSeparationInPlace: duty(...textsOf('ve.pedestrianSeparationInPlace')),
    nearExcavationEdge: danger(...textsOf('ve.nearExcavationEdge'), 've.nearExcavationEdge.asksFor'),
    nearOverheadPowerLines: danger(
      ...textsOf('ve.nearOverheadPowerLines'),
      've.nearOverheadPowerLines.asksFor',
    ),
  },
  // All seven answers go in untouched, so a field added to the form is in the context at once.
  context: (confirmed) => confirmed,
})
