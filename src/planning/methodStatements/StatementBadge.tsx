import { codeText } from '@/core/codeText'
import { StatusBadge } from '@/ui/StatusBadge'
import type { MethodStatementSummary } from '../methodStatementRecords'

/** For a page that has fetched the texts of `methodStatements`. */
export function StatementBadge({
  statement,
}: {
  statement: Pick<MethodStatementSummary, 'status' | 'isSuperseded'>
}) {
  const status = statement.isSuperseded ? 'SUPERSEDED' : statement.status
  return <StatusBadge status={status}>{codeText('methodStatements', 'status', status)}</StatusBadge>
}
