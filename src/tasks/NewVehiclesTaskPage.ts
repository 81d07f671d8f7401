import { box, textsOf } from './forms/fields'
import { newTaskPage } from './forms/newTaskPage'

export const NewVehiclesTaskPage = newTaskPage({
  activity: 'VEHICLES',
  title: 'newVehiclesTaskTitle',
  subtitle: 'newVehiclesTaskSubtitle',
  fields: {
    preShiftInspectionCompleted: box(...textsOf('ve.preShiftInspectionCompleted')),
    reverseAlarmOrObserverInPlace: box(...textsOf('ve.reverseAlarmOrObserverInPlace')),
    seatBeltsFittedAndWorn: box(...textsOf('ve.seatBeltsFittedAndWorn')),
    ropsFitted: box(...textsOf('ve.ropsFitted')),
    pedestrianSeparationInPlace: box(...textsOf('ve.pedestrianSeparationInPlace')),
    nearExcavationEdge: box(...textsOf('ve.nearExcavationEdge')),
    nearOverheadPowerLines: box(...textsOf('ve.nearOverheadPowerLines')),
  },
  context: (confirmed) => confirmed,
})
