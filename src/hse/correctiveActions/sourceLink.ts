import { recordPage } from '@/core/recordPages'
import type { CorrectiveAction } from '@/registers/correctiveActionService'

/** The page of what raised an action; none for what has no page of its own. An observation names its actions itself. */
export function sourceLink({ sourceType, sourceId }: CorrectiveAction, assetId?: string) {
  if (sourceType === 'FINDING') return assetId && recordPage('ASSET', assetId)
  return sourceType !== 'OBSERVATION' && sourceId && recordPage(sourceType, sourceId)
}
