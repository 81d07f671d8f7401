import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { StatusBadge } from '@/ui/StatusBadge'

/** What sort of document this is, and whether it counts, in the library's words. */
export function DocumentKind({ document }: { document: { referenceType: string; status: string } }) {
  useTranslation('references')
  return (
    <>
      {codeText('references', 'type', document.referenceType)} ·{' '}
      <StatusBadge status={document.status}>{codeText('references', 'status', document.status)}</StatusBadge>
    </>
  )
}
