import { useLoaded } from '@/core/useLoaded'
import { namesOf } from '@/ui/optionsOf'
import { withCode } from '@/workforce/useWorkerOptions'
import { workforceRepository } from '@/workforce/workforceRepository'
import type { Permit } from './permitRecords'

/** The workers that work can name: those who work here, and whoever it names already, so that they can be taken off it. */
export function useWorkerChoices(named: Permit['workers'] = []) {
  const workers = useLoaded(() => workforceRepository.listWorkers())
  const active = (workers.value ?? []).filter(({ status }) => status === 'ACTIVE')
  return [
    ...namesOf(active.map(withCode)).map(({ value, label }) => ({ id: value, name: label })),
    ...named
      .filter(({ id }) => !active.some((worker) => worker.id === id))
      .map(({ id, fullName }) => ({ id, name: fullName })),
  ]
}
