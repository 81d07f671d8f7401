import { useLoaded } from '@/core/useLoaded'
import { referenceLibraryService } from '../referenceLibraryService'

/** A reference with its files and what became of it. It is shown once all three have answered. */
export function useReference(referenceId: string) {
  const reference = useLoaded(() => referenceLibraryService.getReference(referenceId), [referenceId])
  const files = useLoaded(() => referenceLibraryService.getSourceFiles(referenceId), [referenceId])
  const audit = useLoaded(() => referenceLibraryService.getAuditTrail(referenceId), [referenceId])
  const all = [reference, files, audit]
  const isComplete = all.every(({ hasAnswered }) => hasAnswered)
  return {
    reference: isComplete ? reference.value : null,
    files: files.value ?? [],
    audit: audit.value ?? [],
    failed: isComplete && reference.failure !== '',
    reload: () => Promise.all(all.map(({ reload }) => reload())),
  }
}
