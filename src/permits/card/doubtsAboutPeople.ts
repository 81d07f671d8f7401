import i18next from 'i18next'
import { apart } from '@/core/apart'
import { wordsOf } from '@/core/words'
import type { PermitType } from '@/work/permitTypes'
import type { Permit } from '../permitRecords'

/** Work that nobody may do unknown to others, and what its form names beside its workers. */
const NAMED = {
  CONFINED_SPACE: ['standbyName', 'emergencyPlan'],
  HOT_WORK: ['fireWatchName'],
  WORK_AT_HEIGHT: [],
  ELECTRICAL: [],
  LONE_WORK: [],
} as const satisfies Partial<Record<PermitType, readonly string[]>>

const isListed = (permitType: PermitType): permitType is keyof typeof NAMED => permitType in NAMED

const isSame = (one: string, other = '') => wordsOf(one) === wordsOf(other)

/** Who is missing on a permit, and who cannot do all that it gives them. */
export function doubtsAboutPeople({ permitType, workers, performerName, details, otherWatches }: Permit) {
  if (!isListed(permitType)) return []
  const { hotWorkPerformer, fireWatchName } = details
  // Whoever takes over a permit for a tank stays outside.
  const doer = permitType !== 'CONFINED_SPACE' && (hotWorkPerformer || performerName)
  // Where two workers have one name, a code follows it.
  const welder = hotWorkPerformer || (workers.length === 1 && workers[0]!.fullName.split(' · ')[0])
  const missing = [
    workers.length === 0 && !doer && i18next.t('permits:field.workers'),
    ...NAMED[permitType].map((key) => !details[key]?.trim() && i18next.t(`permits:details.${key}`)),
  ].filter(Boolean)
  return [
    missing.length > 0 && i18next.t('permits:warnings.notNamed', { names: missing.join(' · ') }),
    permitType === 'HOT_WORK' &&
      welder &&
      isSame(welder, fireWatchName) &&
      i18next.t('permits:warnings.ownFireWatch', { name: apart(welder) }),
    otherWatches.length > 0 &&
      i18next.t('permits:warnings.otherWatches', {
        name: apart((permitType === 'HOT_WORK' ? fireWatchName : details.standbyName) ?? ''),
        numbers: otherWatches.map(apart).join('، '),
      }),
  ]
}
