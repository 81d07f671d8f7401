/*
 * Puts the calculators into one table, so that a caller can look one up by its key and use its
 * group, fields and `run` without knowing which it is.
 */
import { CENTRE_OF_GRAVITY } from './centreOfGravity'
import { CRANE_CAPACITY } from './craneCapacity'
import { LOAD_DISTRIBUTION } from './loadDistribution'
import { MATERIAL_WEIGHT } from './materialWeight'
import { PIPE } from './pipe'
import { SLING_TENSION } from './slingTension'
import { TANK_VOLUME } from './tankVolume'
import { WIND } from './wind'
import { WLL_CHECK } from './wllCheck'
import { WORKING_RADIUS } from './workingRadius'

/** In the order in which each group offers them. */
export const CALCULATORS = {
  pipe: PIPE,
  'material-weight': MATERIAL_WEIGHT,
  'tank-volume': TANK_VOLUME,
  'centre-of-gravity': CENTRE_OF_GRAVITY,
  'sling-tension': SLING_TENSION,
  'wll-check': WLL_CHECK,
  'load-distribution': LOAD_DISTRIBUTION,
  'working-radius': WORKING_RADIUS,
  'crane-capacity': CRANE_CAPACITY,
  wind: WIND,
}

/**
 * Follows the table by itself: an entry added above adds its key here.
 */
export type CalculatorKey = keyof typeof CALCULATORS
