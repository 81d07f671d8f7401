import { useTranslation } from 'react-i18next'
import { FailureText } from '@/core/FailureText'
import type { ServiceResult } from '@/core/serviceResult'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Emphasis } from '@/ui/Emphasis'
import { ExportButtons, type ReportFormat } from '../ExportButtons'
import type { ReportId } from '../reportDefinitions'
import type { ReportTable } from '../reportTable'

interface ReportCardProps {
  id: ReportId
  /** The chosen rows; none while they are being read. */
  result: ServiceResult<ReportTable> | undefined
  making: ReportFormat | undefined
  onExport: (table: ReportTable, format: ReportFormat) => void
}

/** A register, with how many of its records were chosen. */
export function ReportCard({ id, result, making, onExport }: ReportCardProps) {
  const { t, i18n } = useTranslation('reports')
  const table = result?.data
  return (
    <Card
      title={t(`report.${id}.title`)}
      summary={<strong>{table ? table.rows.length.toLocaleString(i18n.language) : '…'}</strong>}
      note={t(`report.${id}.desc`)}
    >
      {result?.success === false && (
        <Emphasis tone="danger">
          <FailureText>{result.message}</FailureText>
        </Emphasis>
      )}
      <ButtonRow>
        <ExportButtons
          reportId={id}
          making={making}
          disabled={!table?.rows.length}
          onExport={(format) => table && onExport(table, format)}
        />
      </ButtonRow>
    </Card>
  )
}
