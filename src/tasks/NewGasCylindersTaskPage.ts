/*
 * Builds the gas cylinder form from four duties, the oxygen separation, an optional barrier and
 * the hose pressure. barrierIn groups the barrier's answers, storageIn sets that group beside the
 * others, and the context and the check both draw on storageIn. A barrier that is ticked but not
 * fully described refuses the form.
 */
import { activityForm, type Answers, check, isWhole, wholeOf } from './forms/activityForm'
import { notNegative, positive } from './forms/admitted'
import { box, duty, number, shownWhile, textsOf } from './forms/fields'

const fields = {
  cylindersSecuredUpright: duty(...textsOf('gc.cylindersSecuredUpright')),
  valveCapsInPlace: duty(...textsOf('gc.valveCapsInPlace')),
  hoseInspectedThisShift: duty(...textsOf('gc.hoseInspectedThisShift')),
  noCylindersInConfinedSpace: duty(...textsOf('gc.noCylindersInConfinedSpace')),
  oxygenSeparationM: number('gcSeparationLabel', 'gcSeparationHelper', { above: [50, 'inMetres'] }),
  barrierPresent: box('gcBarrierLabel', 'gcBarrierHelper'),
  barrierHeightM: shownWhile(
    'barrierPresent',
    true,
    number('gcBarrierHeightLabel', 'gcBarrierHeightHelper', { above: [10, 'inMetres'] }),
  ),
  barrierFireRatingHours: shownWhile(
    'barrierPresent',
    true,
    number('gcBarrierRatingLabel', 'gcBarrierRatingHelper'),
  ),
  hoseNormalPressurePsi: number('gcHosePressureLabel', 'gcHosePressureHelper'),
}

type Cylinders = Answers<typeof fields>

/**
 * An unticked box becomes undefined and not false, so having no barrier counts as a missing value,
 * like a blank height, and not as an answer.
 */
const barrierIn = ({ barrierPresent, barrierHeightM, barrierFireRatingHours }: Cylinders) => ({
  barrierPresent: barrierPresent || undefined,
  barrierHeightM: notNegative(barrierHeightM),
  barrierFireRatingHours: notNegative(barrierFireRatingHours),
})

/**
 * A separation of 0 is a real distance, with cylinders side by side, so it is let through; the
 * hose pressure has to be above 0.
 */
const storageIn = (cylinders: Cylinders) => [
  { oxygenSeparationM: notNegative(cylinders.oxygenSeparationM) },
  barrierIn(cylinders),
  { hoseNormalPressurePsi: positive(cylinders.hoseNormalPressurePsi) },
]

export const NewGasCylindersTaskPage = activityForm({
  activity: 'GAS_CYLINDERS',
  title: 'newGasCylindersTaskTitle',
  subtitle: 'newGasCylindersTaskSubtitle',
  fields,
  // The tick is tested first, since without a barrier there are no details to ask for. isWhole
  // then looks at the values after notNegative, not at the raw answers.
  refusal: (cylinders) =>
    cylinders.barrierPresent && !isWhole(barrierIn(cylinders)) ? 'gcBarrierDetailsRequired' : undefined,
  context: (cylinders) => ({
    cylindersSecuredUpright: cylinders.cylindersSecuredUpright,
    valveCapsInPlace: cylinders.valveCapsInPlace,
    hoseInspectedThisShift: cylinders.hoseInspectedThisShift,
    noCylindersInConfinedSpace: cylinders.noCylindersInConfinedSpace,
    ...wholeOf(storageIn(cylinders)),
  }),
  checks: (cylinders) => [
    check({
      kind: 'gasCylinderCompliance',
      alsoTakes: storageIn(cylinders),
      isGoverned: true,
    }),
  ],
})
