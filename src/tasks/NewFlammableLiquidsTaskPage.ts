/*
 * Builds the flammable liquids form from three duties and the amounts and distances of storage and
 * transfer. storageIn bounds and groups those figures, and both the context and the check are
 * filled from it, so the two work with the same values. The duties go to the context alone.
 */
import { activityForm, type Answers, check, eachAlone, wholeOf } from './forms/activityForm'
import { allNotNegative, notNegative } from './forms/admitted'
import { choice, duty, number, textsOf } from './forms/fields'

/**
 * Kept apart from the form so that storageIn can derive the type of its argument from it.
 */
const fields = {
  approvedContainersUsed: duty(...textsOf('fl.approvedContainersUsed')),
  containersBondedForTransfer: duty(...textsOf('fl.containersBondedForTransfer')),
  containersClosedWhenNotInUse: duty(...textsOf('fl.containersClosedWhenNotInUse')),
  roomOutsideCabinetL: number(...textsOf('fl.roomOutsideCabinetL')),
  roomTotalL: number(...textsOf('fl.roomTotalL')),
  largestCabinetL: number(...textsOf('fl.largestCabinetL')),
  cabinetCategory: choice(
    'fl.cabinetCategory.label',
    { CATEGORY_1_3: 'fl.cabinetCategory.CATEGORY_1_3', CATEGORY_4: 'fl.cabinetCategory.CATEGORY_4' },
    'CATEGORY_1_3',
  ),
  cabinetsInStorageArea: number(...textsOf('fl.cabinetsInStorageArea')),
  outdoorPileL: number(...textsOf('fl.outdoorPileL')),
  outdoorPileDistanceToBuildingM: number(...textsOf('fl.outdoorPileDistanceToBuildingM')),
  transferVolumeL: number(...textsOf('fl.transferVolumeL')),
  ignitionSourceDistanceM: number(...textsOf('fl.ignitionSourceDistanceM')),
}

/**
 * Seven figures become groups of their own through eachAlone. The largest cabinet stays together
 * with its category, which says what kind of liquid those litres are.
 */
const storageIn = (liquids: Answers<typeof fields>) => [
  ...eachAlone(
    allNotNegative(liquids, [
      'roomOutsideCabinetL',
      'roomTotalL',
      'cabinetsInStorageArea',
      'outdoorPileL',
      'outdoorPileDistanceToBuildingM',
      'transferVolumeL',
      'ignitionSourceDistanceM',
    ]),
  ),
  { largestCabinetL: notNegative(liquids.largestCabinetL), cabinetCategory: liquids.cabinetCategory },
]

export const NewFlammableLiquidsTaskPage = activityForm({
  activity: 'FLAMMABLE_LIQUIDS',
  title: 'newFlammableLiquidsTaskTitle',
  subtitle: 'newFlammableLiquidsTaskSubtitle',
  fields,
  // The duties are named one by one, so a new duty has to be added here. A new figure belongs in
  // storageIn instead, from where it reaches the context and the check.
  context: (liquids) => ({
    approvedContainersUsed: liquids.approvedContainersUsed,
    containersBondedForTransfer: liquids.containersBondedForTransfer,
    containersClosedWhenNotInUse: liquids.containersClosedWhenNotInUse,
    ...wholeOf(storageIn(liquids)),
  }),
  checks: (liquids) => [
    check({
      kind: 'flammableLiquidsCompliance',
      alsoTakes: storageIn(liquids),
      isGoverned: true,
    }),
  ],
})
