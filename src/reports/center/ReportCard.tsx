import { ArrowUpRight } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { FailureText } from '@/core/FailureText'
import type { ServiceResult } from '@/core/serviceResult'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Emphasis } from '@/ui/Emphasis'
import { ExportButtons } from '@/organisation/ExportButtons'
import type { ReportDefinition } from '../reportDefinitions'
import type { ReportTable } from '@/organisation/reportTable'
import { saveReport } from '@/organisation/saveReport'
import { useSharedOnly } from '@/organisation/useSharedOnly'

interface ReportCardProps {
  report: ReportDefinition
  /** The chosen rows; none while they are being read. */
  result: ServiceResult<ReportTable> | undefined
  /** What the register may lack, for its card and its file. */
  notCounted: string
  /** Whose they are, and which were chosen. */
  scope: string[]
}

/** A register, with how many of its records were chosen, or the way to the page that makes the report. */
export function ReportCard({ report: { id, route }, result, notCounted, scope }: ReportCardProps) {
  const { t, i18n } = useTranslation(['reports', 'common'])
  const navigate = useNavigate()
  const sharedOnly = useSharedOnly(id)
  const table = result?.data ?? { columns: [], rows: [] }
  return (
    <Card
      title={t(`report.${id}.title`)}
      summary={
        !route && <strong>{result?.success ? table.rows.length.toLocaleString(i18n.language) : '…'}</strong>
      }
      note={
        <>
          {t(`report.${id}.desc`)} {sharedOnly}{' '}
          {notCounted && <Emphasis tone="warning">{notCounted}</Emphasis>}
        </>
      }
    >
      {result?.success === false && (
        <Emphasis tone="danger">
          <FailureText>{result.message || t('common:genericError')}</FailureText>
        </Emphasis>
      )}
      <ButtonRow>
        {route ? (
          <Button variant="ghost" size="sm" onClick={() => navigate(route)}>
            <ArrowUpRight size={16} aria-hidden />
            {t('prepare')}
          </Button>
        ) : (
          <ExportButtons
            sends
            reportId={id}
            disabled={table.rows.length === 0}
            save={(...how) =>
              saveReport(id, table, [...scope.toSpliced(1, 0, sharedOnly), notCounted], ...how)
            }
          />
        )}
      </ButtonRow>
    </Card>
  )
}
