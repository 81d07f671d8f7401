import { useLoaded } from '@/core/useLoaded'
import { byName } from '@/ui/optionsOf'
import { workforceRepository } from './workforceRepository'

export interface WorkerOption {
  value: string
  label: string
}

/** The workers who may be chosen: those who still work here. */
export function useWorkerOptions(): WorkerOption[] {
  const { value } = useLoaded(() => workforceRepository.listWorkers())
  const active = (value ?? []).filter(({ status }) => status === 'ACTIVE')
  return byName(
    active.map(({ id, fullName, workerCode }) => ({
      value: id,
      label: [fullName, workerCode].filter(Boolean).join(' · '),
    })),
  )
}
