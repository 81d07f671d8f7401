import { createContext } from 'react'
import { useTranslation } from 'react-i18next'
import type { ServiceResult } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'

export interface PolicyActions {
  /** Runs an operation under its key, then has the list rest and loads it again. Answers whether it succeeded. */
  act: (key: string, operation: () => Promise<ServiceResult<unknown>>) => Promise<boolean>
  /** The key of the one that runs. */
  busy: string | null
  error: string
}

/** How long the buttons rest afterwards: the second click of a double click would decide about the next entry unread. */
const REST_MS = 1000

const rest = () => new Promise((resolve) => setTimeout(resolve, REST_MS))

/** What a policy page gives its buttons, so that a hundred found limits need not be drawn anew for each press. */
export const PolicyActionsContext = createContext<PolicyActions | null>(null)

export function usePolicyActions(reload: () => Promise<unknown>): PolicyActions {
  const { t } = useTranslation('policies')
  const { run, busy, error } = useAction()
  return {
    act: (key, operation) =>
      run(key, operation, { failed: t('actionError'), done: () => rest().then(reload) }),
    busy,
    error,
  }
}
