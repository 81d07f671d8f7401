import type { DocumentTone } from '@/documents/ToneMark'
import type { AssetStatus } from './assetRecords'

const TONES: Partial<Record<AssetStatus, DocumentTone>> = {
  AVAILABLE: 'ok',
  INSPECTION_DUE: 'attention',
  UNDER_MAINTENANCE: 'attention',
  RETIRED: 'neutral',
}

/** How a status looks on paper. Whatever is not known to be harmless says stop. */
export const labelToneForStatus = (status: AssetStatus): DocumentTone => TONES[status] ?? 'stop'
