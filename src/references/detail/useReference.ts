import { useCallback } from 'react'
import { useLoaded } from '@/core/useLoaded'
import { referenceLibraryService } from '../referenceLibraryService'

/** A reference with its files and what became of it. It is shown once all three have answered. */
export function useReference(referenceId: string) {
  const reference = useLoaded(() => referenceLibraryService.getReference(referenceId), [referenceId])
  const files = useLoaded(() => referenceLibraryService.getSourceFiles(referenceId), [referenceId])
  const audit = useLoaded(() => referenceLibraryService.getAuditTrail(referenceId), [referenceId])

  const [reloadReference, reloadFiles, reloadAudit] = [reference.reload, files.reload, audit.reload]
  const reload = useCallback(
    () => Promise.all([reloadReference(), reloadFiles(), reloadAudit()]),
    [reloadReference, reloadFiles, reloadAudit],
  )

  const isWaiting = [reference, files, audit].some(
    ({ value, failure, loading }) => loading && !value && !failure,
  )
  return {
    reference: isWaiting ? null : reference.value,
    files: files.value ?? [],
    audit: audit.value ?? [],
    failed: !isWaiting && reference.failure !== '',
    reload,
  }
}
