/*
 * Describes results on hot work, flammable liquids, gas cylinders and chemical storage. Most
 * statements pair a flag with two wordings through `judged` or `needed`, while duties that may not
 * arise are added only when their flag is set. Two kinds word themselves differently on a card
 * than elsewhere, which `onCard` tells them.
 */
import { as, fixed, plain } from '../words'
import type { Describers } from './describers'

export const fireAndChemical: Describers<
  'hotWorkFireWatch' | 'flammableLiquidsCompliance' | 'gasCylinderCompliance' | 'storageCompatibility'
> = {
  // The duration is given only beside a required watch, so no minutes appear where nobody has to
  // watch.
  hotWorkFireWatch: (result, { onCard, say, needed }) => [
    needed(result.fireWatchRequired, 'fireWatchRequired', 'fireWatchNotRequired'),
    result.fireWatchRequired &&
      say('minimumFireWatchDuration', { minutes: plain(result.minimumFireWatchDurationAfterWorkMinutes) }),
    // The report names the combustibles only beside a watch.
    result.combustiblesMustBeRelocatedOrProtected &&
      (onCard || result.fireWatchRequired) &&
      as('TO_PROVIDE', say('combustiblesMustBeCleared')),
  ],

  // Each check may be unanswered on its own. With only 20 litres outside a cabinet the result is
  // still MET, and the unanswered ignition distance is raised by the unjudged lines instead.
  flammableLiquidsCompliance: (result, { say, judged, needed }) => [
    judged(result.roomOutsideCabinetCompliant, 'flRoomCompliant', 'flRoomNonCompliant'),
    judged(result.cabinetCompliant, 'flCabinetCompliant', 'flCabinetNonCompliant'),
    judged(result.cabinetCountCompliant, 'flCabinetCountCompliant', 'flCabinetCountNonCompliant'),
    judged(result.outdoorPileCompliant, 'flPileCompliant', 'flPileNonCompliant'),
    judged(result.outdoorPileDistanceCompliant, 'flPileDistanceCompliant', 'flPileDistanceNonCompliant'),
    needed(
      result.transferSeparationRequired,
      'flTransferSeparationRequired',
      'flTransferSeparationNotRequired',
    ),
    judged(result.ignitionClearanceCompliant, 'flIgnitionCompliant', 'flIgnitionNonCompliant'),
    result.roomExtinguisherWithin3mOfDoorRequired && as('TO_PROVIDE', say('flDoorExtinguisherRequired')),
  ],

  // The pressure texts are built before the null check but used only when it passes, and a hose
  // test informs without a verdict.
  gasCylinderCompliance: (result, { measured, judged }) => {
    const distance = fixed(result.requiredSeparationM, 2)
    const psi = plain(result.hoseTestPressurePsi)
    const bar = fixed(result.hoseTestPressureBar, 1)
    return [
      judged(
        result.storageSeparationCompliant,
        'gcSeparationCompliant',
        'gcSeparationNonCompliant',
        measured('gcRequiredSeparation', `${distance} m`, { distance }),
      ),
      // Only a hose that is worn or had a flashback is tested again.
      result.hoseTestPressurePsi != null &&
        measured('gcHoseTestPressure', `${psi} psi (${bar} bar)`, { psi, bar }),
    ]
  },

  storageCompatibility: ({ compatible }, { asked, onCard, say }, inputs) => {
    const { storageHazardClassA: a, storageHazardClassB: b } = inputs
    // The two classes are named only when both are stored. With one missing, a card shows no
    // brackets at all, while elsewhere the brackets stay with both places left blank.
    const classes =
      a && b ? ` (${asked(`hazardClass.${a}`)} + ${asked(`hazardClass.${b}`)})` : onCard ? '' : ' ( + )'
    return [
      as(
        compatible ? 'MET' : 'NOT_MET',
        say(compatible ? 'storageCompatible' : 'storageIncompatible') + classes,
      ),
    ]
  },
}
