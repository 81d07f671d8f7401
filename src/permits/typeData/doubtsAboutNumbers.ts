import i18next from 'i18next'
import type { GoverningValues } from '@/limits/limitEvaluation'
import type { SafetyActivityKey } from '@/work/activities'
import type { PermitType } from '@/work/permitTypes'
import type { PermitDetails } from '../permitRecords'
import { onStrictSide, sandSlides } from './typeFields'

/** The activity whose limits the numbers of a type's form are judged by. */
export const LIMITED_BY: Partial<Record<PermitType, SafetyActivityKey>> = {
  HOT_WORK: 'HOT_WORK',
  WORK_AT_HEIGHT: 'WORKING_AT_HEIGHT',
}

/** Nobody watches for longer: whoever enters more has mostly typed minutes. */
const LONGEST_WATCH_HOURS = 12

const t = i18next.getFixedT(null, 'permits', 'details')

/** What is wrong in a permit's form, on the screen and on paper. */
export function doubtsAboutNumbers(
  type: PermitType,
  details: PermitDetails,
  limits: GoverningValues,
): string[] {
  const { maxFreeFallM = Infinity, fireWatchAfterWorkMinutes: least = 0 } = limits
  const hours = Number(details.fireWatchHoursAfter || NaN)
  if (type === 'HOT_WORK' && (hours * 60 < least || hours > LONGEST_WATCH_HOURS))
    return [t('fireWatch', { minutes: Math.max(hours * 60, least) })]
  if (type === 'WORK_AT_HEIGHT')
    return [
      details.anchorPoint === 'NOT_APPROVED' && `${t('anchorPoint')}: ${t('options.NOT_APPROVED')}`,
      Number(details.freeFallM) > maxFreeFallM && t('freeFall', { name: onStrictSide(maxFreeFallM) }),
    ].filter((doubt) => doubt !== false)
  return type === 'EXCAVATION' && sandSlides(details) ? [t('sandSlides')] : []
}
