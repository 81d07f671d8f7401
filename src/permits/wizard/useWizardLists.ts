import { useLoaded } from '@/core/useLoaded'
import { useShownTexts } from '@/core/useShownTexts'
import { useOrgLists } from '@/organisation/useOrgLists'
import { mocRepository } from '@/planning/mocRepository'
import { closesDaily } from '../dailyEnd'
import type { Permit } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import { useAssetChoices } from '../useAssetChoices'
import { useWorkerChoices } from '../useWorkerChoices'
import type { PermitType } from '@/work/permitTypes'

/** What a permit's first step lets choose from. */
export function useWizardLists(permit: Permit | undefined) {
  const { projects, contractors } = useOrgLists({ contractors: true })
  const workers = useWorkerChoices(permit?.workers)
  const assets = useAssetChoices(permit?.assets)
  const coldPermits = useLoaded(() => permitRepository.coldPermits()).value ?? []
  const coldAreas = useShownTexts(coldPermits.map(({ area }) => area ?? ''))
  const coldProjects = useShownTexts(coldPermits.map(({ project }) => project ?? ''))
  const changes = useLoaded(() => mocRepository.list())
  const policies = useLoaded(() => permitRepository.policies())
  const needingCold = policies.value?.types.filter(({ requiresColdParent }) => requiresColdParent !== false)

  return {
    projects,
    contractors,
    workers,
    assets,
    coldPermits: coldPermits.map((cold, place) => ({
      ...cold,
      area: coldAreas[place],
      project: coldProjects[place],
    })),
    /** As they were typed: works in one area find each other by it. */
    areas: [...new Set(coldPermits.flatMap(({ area }) => area ?? []))],
    changes: changes.value ?? [],
    closesDaily: (type: PermitType) => closesDaily(policies.value, type),
    /** They decide when a permit of each type has to end. */
    arePoliciesAwaited: !policies.hasAnswered,
    /** Whether this type of work goes on under a permit for cold work. */
    needsColdPermit: (type: PermitType) =>
      type !== 'GENERAL' && (needingCold?.some(({ permitType }) => permitType === type) ?? true),
  }
}

export type WizardLists = ReturnType<typeof useWizardLists>
