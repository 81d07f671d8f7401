/*
 * Builds the hand and power tools form from three duties and the settings of various tools.
 * setupIn bounds and groups the settings, and the context and the check both take them from there.
 * The duties reach the context alone.
 */
import { activityForm, type Answers, check, eachAlone, wholeOf } from './forms/activityForm'
import { allNotNegative, notNegative } from './forms/admitted'
import { box, duty, number, textsOf } from './forms/fields'

const fields = {
  guardsFitted: duty(...textsOf('tl.guardsFitted')),
  electricToolsGroundedOrDoubleInsulated: duty(...textsOf('tl.electricToolsGroundedOrDoubleInsulated')),
  powderToolOperatorsTrained: duty(...textsOf('tl.powderToolOperatorsTrained')),
  cleaningAirPressurePsi: number(...textsOf('tl.cleaningAirPressurePsi')),
  nailerPressurePsi: number(...textsOf('tl.nailerPressurePsi')),
  airHoseInsideDiameterMm: number(...textsOf('tl.airHoseInsideDiameterMm')),
  sprayGunPressurePsi: number(...textsOf('tl.sprayGunPressurePsi')),
  wheelExposureDeg: number(...textsOf('tl.wheelExposureDeg')),
  workRestGapMm: number(...textsOf('tl.workRestGapMm')),
  contactBelowSpindlePlane: box(...textsOf('tl.contactBelowSpindlePlane')),
}

/**
 * Five readings are groups of their own. The wheel's exposure and the contact box share a group,
 * because the box describes how that same wheel is used and says little without the angle.
 */
const setupIn = (tools: Answers<typeof fields>) => [
  ...eachAlone(
    allNotNegative(tools, [
      'cleaningAirPressurePsi',
      'nailerPressurePsi',
      'airHoseInsideDiameterMm',
      'sprayGunPressurePsi',
      'workRestGapMm',
    ]),
  ),
  {
    wheelExposureDeg: notNegative(tools.wheelExposureDeg),
    contactBelowSpindlePlane: tools.contactBelowSpindlePlane,
  },
]

export const NewHandPowerToolsTaskPage = activityForm({
  activity: 'HAND_POWER_TOOLS',
  title: 'newHandPowerToolsTaskTitle',
  subtitle: 'newHandPowerToolsTaskSubtitle',
  fields,
  // A new duty has to be named here, whereas a new setting goes into setupIn and so reaches the
  // context and the check at once.
  context: (tools) => ({
    guardsFitted: tools.guardsFitted,
    electricToolsGroundedOrDoubleInsulated: tools.electricToolsGroundedOrDoubleInsulated,
    powderToolOperatorsTrained: tools.powderToolOperatorsTrained,
    ...wholeOf(setupIn(tools)),
  }),
  // The groups are passed as extras and nothing as needs, so no particular tool has to be in use.
  checks: (tools) => [
    check({
      kind: 'toolSetupCompliance',
      alsoTakes: setupIn(tools),
    }),
  ],
})
