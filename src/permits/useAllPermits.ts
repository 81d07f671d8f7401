import { useMemo, useState } from 'react'
import { ok } from '@/core/serviceResult'
import { useLoaded } from '@/core/useLoaded'
import { isLive, type PermitLine } from './permitRecords'
import { permitRepository } from './permitRepository'

/** All permits as they stand now. What was unfinished when they came is in `current`, or no longer for the reader. */
function asTheyStand(all: PermitLine[], current: PermitLine[]) {
  const now = new Map(current.map((permit) => [permit.id, permit]))
  const known = new Set(all.map(({ id }) => id))
  return [
    ...current.filter(({ id }) => !known.has(id)),
    ...all.flatMap((permit) => now.get(permit.id) ?? (isLive(permit.status) ? [] : permit)),
  ]
}

/** All permits, the newest first. The archive is large and nothing happens in it: it comes once, when somebody asks. */
export function useAllPermits(current: PermitLine[]) {
  const [isWanted, setWanted] = useState(false)
  const { value, failure, reload } = useLoaded(
    async () => (isWanted ? permitRepository.list() : ok(null)),
    [isWanted],
  )
  return {
    permits: useMemo(() => (value ? asTheyStand(value, current) : current), [value, current]),
    ask: () => setWanted(true),
    isWhole: value !== null,
    hasFailed: failure !== '',
    reload,
  }
}
