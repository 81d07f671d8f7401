/*
 * Gathers the readings of a contractor's documents in a fold, one line each, and shows nothing at
 * all when there are none. The number in its heading counts those still to be reviewed.
 */
import { useTranslation } from 'react-i18next'
import { Fold } from '@/ui/Fold'
import { Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import type { Acting } from '../acting'
import { DocumentCheckLine } from './DocumentCheckLine'
import type { DocumentExtraction } from './documentChecks'

interface DocumentChecksPanelProps extends Acting {
  checks: DocumentExtraction[]
  canManage: boolean
}

/** What an AI provider read in a contractor's documents. It decides nothing. */
export function DocumentChecksPanel({ checks, canManage, ...acting }: DocumentChecksPanelProps) {
  const { t } = useTranslation('registers')
  // Must stay below the hook: React needs the same hooks on every render, with or without checks.
  if (checks.length === 0) return null
  // Of three checks with one pending this gives 1 and the fold starts open; with none pending it
  // starts closed.
  const waiting = checks.filter(({ status }) => status === 'PENDING_REVIEW').length
  return (
    <Fold title={t('contractors.checks.title')} summary={waiting} startsOpen={waiting > 0}>
      <Note>{t('contractors.checks.hint')}</Note>
      <Lines>
        {checks.map((check) => (
          <DocumentCheckLine key={check.id} check={check} canManage={canManage} {...acting} />
        ))}
      </Lines>
    </Fold>
  )
}
