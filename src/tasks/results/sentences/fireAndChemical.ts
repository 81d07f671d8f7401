import { fixed, plain } from '../words'
import type { Describers } from './describers'

export const fireAndChemical: Describers<
  'hotWorkFireWatch' | 'flammableLiquidsCompliance' | 'gasCylinderCompliance' | 'storageCompatibility'
> = {
  hotWorkFireWatch: (result, { onCard, say, judged }) => [
    judged(result.fireWatchRequired, 'fireWatchRequired', 'fireWatchNotRequired'),
    result.fireWatchRequired &&
      say('minimumFireWatchDuration', { minutes: plain(result.minimumFireWatchDurationAfterWorkMinutes) }),
    // The report names the combustibles only beside a watch.
    result.combustiblesMustBeRelocatedOrProtected &&
      (onCard || result.fireWatchRequired) &&
      say('combustiblesMustBeCleared'),
  ],

  flammableLiquidsCompliance: (result, { say, judged }) => [
    judged(result.roomOutsideCabinetCompliant, 'flRoomCompliant', 'flRoomNonCompliant'),
    judged(result.cabinetCompliant, 'flCabinetCompliant', 'flCabinetNonCompliant'),
    judged(result.cabinetCountCompliant, 'flCabinetCountCompliant', 'flCabinetCountNonCompliant'),
    judged(result.outdoorPileCompliant, 'flPileCompliant', 'flPileNonCompliant'),
    judged(result.outdoorPileDistanceCompliant, 'flPileDistanceCompliant', 'flPileDistanceNonCompliant'),
    judged(
      result.transferSeparationRequired,
      'flTransferSeparationRequired',
      'flTransferSeparationNotRequired',
    ),
    judged(result.ignitionClearanceCompliant, 'flIgnitionCompliant', 'flIgnitionNonCompliant'),
    result.roomExtinguisherWithin3mOfDoorRequired && say('flDoorExtinguisherRequired'),
  ],

  gasCylinderCompliance: (result, { measured, judged }) => {
    const distance = fixed(result.requiredSeparationM, 2)
    const psi = plain(result.hoseTestPressurePsi)
    const bar = fixed(result.hoseTestPressureBar, 1)
    return [
      result.storageSeparationCompliant != null &&
        measured('gcRequiredSeparation', `${distance} m`, { distance }),
      judged(result.storageSeparationCompliant, 'gcSeparationCompliant', 'gcSeparationNonCompliant'),
      result.hoseTestPressurePsi != null &&
        measured('gcHoseTestPressure', `${psi} psi (${bar} bar)`, { psi, bar }),
    ]
  },

  storageCompatibility: ({ compatible }, { t, onCard, say }, inputs) => {
    const { storageHazardClassA: a, storageHazardClassB: b } = inputs
    const sentence = say(compatible ? 'storageCompatible' : 'storageIncompatible')
    if (!onCard) return [`${sentence} (${a ?? ''} + ${b ?? ''})`]
    return [a && b ? `${sentence} (${t(`hazardClass.${a}`)} + ${t(`hazardClass.${b}`)})` : sentence]
  },
}
