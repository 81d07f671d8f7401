import { useTranslation } from 'react-i18next'
import type { JobFunction } from '../peopleIdentityService'
import { ROLE_KEYS } from '@/core/roles'
import { textIn } from '@/core/translations'

export const findJobFunction = (jobFunctions: JobFunction[], key: string | null | undefined) =>
  jobFunctions.find((jobFunction) => jobFunction.key === key)

/** The roles that an owner may give to whoever has this job function; without one, all of them. */
export function allowedRoles(jobFunction: JobFunction | undefined) {
  return ROLE_KEYS.filter((role) => jobFunction?.allowedRoles.includes(role) ?? true)
}

export function useJobFunctionName() {
  const { i18n } = useTranslation()
  return ({ nameEn, nameAr }: JobFunction) => textIn(i18n.language, nameEn, nameAr)
}
