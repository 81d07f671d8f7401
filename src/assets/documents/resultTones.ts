/*
 * Gives each inspection result the tone of its mark on a document; the Record type makes the
 * compiler ask for a tone when a result is added.
 */
import type { DocumentTone } from '@/documents/ToneMark'
import type { InspectionResult } from '../assetRecords'

export const RESULT_TONES: Record<InspectionResult, DocumentTone> = {
  PASS: 'ok',
  CONDITIONAL: 'attention',
  FAIL: 'stop',
  NA: 'neutral',
}
