import { useMemo } from 'react'
import { useLoaded } from '@/core/useLoaded'
import type { SafetyActivityKey } from '@/work/activities'
import {
  effectiveLimitValues,
  evaluateLimits,
  toLimitSnapshot,
  type GoverningLimitsSnapshot,
  type GoverningValues,
} from './limitEvaluation'
import { policyService, type GoverningLimits } from './policyService'

export interface GoverningLimitsState extends GoverningLimits {
  /** Until the organisation's own limits have arrived, or failed to. Meanwhile the law's are at hand. */
  loading: boolean
  /** What calculators read their limits from. */
  values: GoverningValues
  /** What is stored with each calculation that used `values`. */
  snapshot: GoverningLimitsSnapshot
  /** The organisation's own limits could not be loaded, and may be stricter than those shown. */
  failed: boolean
  tryAgain: () => Promise<void>
}

/** The limits that govern an activity across the organisation, or on a project. */
export function useGoverningLimits(
  activityKey: SafetyActivityKey,
  projectId?: string | null,
): GoverningLimitsState {
  const { value, failure, hasAnswered, reload } = useLoaded(
    () => policyService.getGoverning(activityKey, { projectId }),
    [activityKey, projectId],
  )
  const baselines = useMemo(() => evaluateLimits([], activityKey), [activityKey])
  const limits = value?.limits ?? baselines
  return {
    loading: !hasAnswered,
    limits,
    clauses: value?.clauses ?? [],
    values: useMemo(() => effectiveLimitValues(limits), [limits]),
    snapshot: useMemo(() => toLimitSnapshot(limits), [limits]),
    failed: failure !== '',
    tryAgain: reload,
  }
}
