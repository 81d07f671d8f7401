import i18next from 'i18next'
import type { Permit } from '../permitRecords'

/** Plans reckon with up to a tenth more than a load weighs. */
const RESERVE = 1.1

const most = (values: (number | null)[]) => Math.max(0, ...values.map((value) => value ?? 0))

/**
 * Where a permit, its cranes and the plans of its lifts do not speak of one lift. Of several plans, the one that reaches
 * furthest and those for the heaviest loads.
 */
export function doubtsAboutLift({ plans, details, cranesLiftKg }: Permit) {
  const load = Number(details.loadWeightTonnes) || 0
  const radius = Number(details.radiusM)
  const bears = (cranesLiftKg ?? Infinity) / 1000
  const planned = most(plans.map(({ loadKg }) => loadKg)) / 1000
  const heaviest = most(plans.map(({ heaviestLoadKg }) => heaviestLoadKg)) / 1000
  const reach = most(plans.map(({ radiusM }) => radiusM))
  return [
    load > bears && i18next.t('permits:warnings.crane', { most: bears, stated: load }),
    heaviest > 0 &&
      load > heaviest &&
      i18next.t('permits:warnings.load', { planned: heaviest, stated: load }),
    load > 0 && planned > load * RESERVE && i18next.t('permits:warnings.heavier', { planned, stated: load }),
    reach > 0 && radius > reach && i18next.t('permits:warnings.radius', { planned: reach, stated: radius }),
  ]
}
