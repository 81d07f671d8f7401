/*
 * Judges storage, transfer and use of flammable liquids, one measurement at a time. A table pairs
 * each input with the function that judges it, and judgeGiven applies that table to the inputs, so
 * the result holds the fields of the inputs given. Limits are stated in gallons or feet and
 * converted to litres and metres. The clearance from ignition sources is the one limit that a
 * caller can replace.
 */
import { LAW } from '@/limits/governedParameters'
import type { GoverningValues } from '@/limits/limitEvaluation'
import { isAbove, isAtLeast, isAtMost } from './comparisons'
import { judgeGiven } from './judgeGiven'

/**
 * Full precision matters, because the limits are compared to within a billionth: with 3.785, an
 * amount of exactly 25 gallons would exceed its own limit.
 */
const LITRES_PER_GALLON = 3.785411784
const FEET_20_M = 6.096
const FEET_25_M = 7.62

/** 29 CFR 1926.152(b) to (e). */
const ROOM_OUTSIDE_CABINET_L = 25 * LITRES_PER_GALLON
/**
 * A trigger and not a maximum: above 60 gallons, 227.12 L, an extinguisher is required, and at
 * that amount it is not.
 */
const DOOR_EXTINGUISHER_L = 60 * LITRES_PER_GALLON
const CABINET_L = { CATEGORY_1_3: 60 * LITRES_PER_GALLON, CATEGORY_4: 120 * LITRES_PER_GALLON }
const CABINETS_IN_ONE_AREA = 3
const OUTDOOR_PILE_L = 1100 * LITRES_PER_GALLON
const TRANSFER_L = 5 * LITRES_PER_GALLON

type CabinetCategory = keyof typeof CABINET_L

/**
 * A field left out or null means "not measured" and is different from 0. The keys must match those
 * of the table in flammableLiquidsCompliance.
 */
export interface FlammableLiquidsInputs {
  roomOutsideCabinetL?: number | null
  roomTotalL?: number | null
  largestCabinetL?: number | null
  cabinetsInStorageArea?: number | null
  outdoorPileL?: number | null
  outdoorPileDistanceToBuildingM?: number | null
  transferVolumeL?: number | null
  ignitionSourceDistanceM?: number | null
  cabinetCategory?: CabinetCategory | null
}

/**
 * Returned as a Partial, so a missing verdict means that its input was not given, not that the
 * rule was broken.
 */
interface FlammableLiquidsResult {
  roomOutsideCabinetCompliant: boolean
  roomExtinguisherWithin3mOfDoorRequired: boolean
  cabinetLimitL: number
  cabinetCompliant: boolean
  cabinetCountCompliant: boolean
  outdoorPileCompliant: boolean
  outdoorPileDistanceCompliant: boolean
  transferSeparationRequired: boolean
  transferSeparationM: number
  ignitionClearanceM: number
  ignitionClearanceCompliant: boolean
}

/**
 * 300 L is above the 227.12 L for CATEGORY_1_3 but below the 454.25 L for CATEGORY_4, so no
 * default category could stand in for a missing one.
 */
function judgeCabinet(contentsL: number, category?: CabinetCategory | null) {
  if (!category) throw new Error('cabinetCategory is required with largestCabinetL.')
  const cabinetLimitL = CABINET_L[category]
  return { cabinetLimitL, cabinetCompliant: isAtMost(contentsL, cabinetLimitL) }
}

function judgeTransfer(volumeL: number) {
  const transferSeparationRequired = isAbove(volumeL, TRANSFER_L)
  // Spreading false adds no key, so the distance appears only when separation is required: 19 L
  // gives 7.62 m, 18.9 L gives no distance.
  return { transferSeparationRequired, ...(transferSeparationRequired && { transferSeparationM: FEET_25_M }) }
}

/** Whether flammable liquids are stored, moved and used as 29 CFR 1926.152 allows. */
export function flammableLiquidsCompliance(
  inputs: FlammableLiquidsInputs,
  { flammableIgnitionClearanceM = LAW.flammableIgnitionClearanceM }: GoverningValues = {},
): Partial<FlammableLiquidsResult> {
  return judgeGiven(inputs, {
    roomOutsideCabinetL: (litres) => ({
      roomOutsideCabinetCompliant: isAtMost(litres, ROOM_OUTSIDE_CABINET_L),
    }),
    roomTotalL: (litres) => ({
      roomExtinguisherWithin3mOfDoorRequired: isAbove(litres, DOOR_EXTINGUISHER_L),
    }),
    // The judging function receives its own number alone, so the category is read from the inputs
    // around it.
    largestCabinetL: (litres) => judgeCabinet(litres, inputs.cabinetCategory),
    // Cabinets are counted and not measured, so the plain comparison needs no tolerance.
    cabinetsInStorageArea: (count) => ({ cabinetCountCompliant: count <= CABINETS_IN_ONE_AREA }),
    outdoorPileL: (litres) => ({ outdoorPileCompliant: isAtMost(litres, OUTDOOR_PILE_L) }),
    outdoorPileDistanceToBuildingM: (metres) => ({
      outdoorPileDistanceCompliant: isAtLeast(metres, FEET_20_M),
    }),
    transferVolumeL: judgeTransfer,
    // The limit is returned with the verdict, so that a caller can show which distance applied,
    // the law's or the company's.
    ignitionSourceDistanceM: (metres) => ({
      ignitionClearanceM: flammableIgnitionClearanceM,
      ignitionClearanceCompliant: isAtLeast(metres, flammableIgnitionClearanceM),
    }),
  })
}
