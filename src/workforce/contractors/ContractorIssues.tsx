import i18next from 'i18next'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import type { ContractorIssue } from '@/registers/contractorRecords'

const text = (group: string, code?: string | null) =>
  code ? codeText('registers', `contractors.${group}`, code) : ''

/** Why a contractor may not work today, a line a reason. Its page fetches the texts of permits and registers. */
export function ContractorIssues({ issues }: { issues: ContractorIssue[] }) {
  useTranslation(['permits', 'registers'])
  return (
    <ul>
      {issues.map(({ code, name, status, kind }, place) => (
        <li key={place}>
          {i18next.t(`permits:blocker.${code}` as 'permits:blocker.CONTRACTOR_SUSPENDED', {
            name: name ?? '',
            status: text('statuses', status),
            kind: text('docs.kinds', kind),
          })}
        </li>
      ))}
    </ul>
  )
}
