import { useLoaded } from '@/core/useLoaded'
import { namesOf } from '@/ui/optionsOf'
import { workforceRepository } from './workforceRepository'
import type { Worker } from './workerRecords'

export interface WorkerOption {
  value: string
  label: string
}

/** For lists to choose from. */
export const withCode = (worker: Worker) => ({
  ...worker,
  name: [worker.fullName, worker.workerCode].filter(Boolean).join(' · '),
})

/** The workers who may be chosen: those who still work here. */
export function useWorkerOptions(): WorkerOption[] {
  const { value } = useLoaded(() => workforceRepository.listWorkers())
  const active = (value ?? []).filter(({ status }) => status === 'ACTIVE')
  return namesOf(active.map(withCode))
}
