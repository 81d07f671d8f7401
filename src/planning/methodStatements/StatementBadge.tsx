import { codeText } from '@/core/codeText'
import { StatusBadge } from '@/ui/StatusBadge'
import type { MethodStatementStatus } from '../methodStatementRecords'

/** For a page that has fetched the texts of `methodStatements`. */
export const StatementBadge = ({ status }: { status: MethodStatementStatus }) => (
  <StatusBadge status={status}>{codeText('methodStatements', 'status', status)}</StatusBadge>
)
