import { danger, duty, textsOf } from './forms/fields'
import { newTaskPage } from './forms/newTaskPage'

export const NewVehiclesTaskPage = newTaskPage({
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
  context: (confirmed) => confirmed,
})
