import { createContext } from 'react'
import { useTranslation } from 'react-i18next'
import type { ServiceResult } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'

export interface PolicyActions {
  /** Runs an operation under its key, then loads the list again. Answers whether it succeeded. */
  act: (key: string, operation: () => Promise<ServiceResult<unknown>>) => Promise<boolean>
  /** The key of the one that runs. */
  busy: string | null
  error: string
}

/** What a policy page gives its buttons, so that a hundred found limits need not be drawn anew for each press. */
export const PolicyActionsContext = createContext<PolicyActions | null>(null)

export function usePolicyActions(reload: () => Promise<unknown>): PolicyActions {
  const { t } = useTranslation('policies')
  const { run, busy, error } = useAction()
  return {
    act: (key, operation) => run(key, operation, { failed: t('actionError'), done: reload }),
    busy,
    error,
  }
}
