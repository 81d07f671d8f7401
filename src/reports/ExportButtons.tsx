import { FileSpreadsheet, FileText } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import type { ReportId } from './reportDefinitions'

const FORMATS = { xlsx: { icon: FileSpreadsheet, name: 'Excel' }, pdf: { icon: FileText, name: 'PDF' } }
export type ReportFormat = keyof typeof FORMATS

interface ExportButtonsProps {
  reportId: ReportId
  /** The format that is being made. */
  making?: ReportFormat
  disabled: boolean
  onExport: (format: ReportFormat) => void
}

/** A register as a file, in the format of choice. */
export function ExportButtons({ reportId, making, disabled, onExport }: ExportButtonsProps) {
  const { t } = useTranslation('reports')
  const title = t('exportTitle', { report: t(`report.${reportId}.title`) })
  return (Object.keys(FORMATS) as ReportFormat[]).map((format) => {
    const { icon: Icon, name } = FORMATS[format]
    return (
      <Button
        key={format}
        variant="ghost"
        size="sm"
        title={title}
        disabled={disabled}
        loading={making === format}
        onClick={() => onExport(format)}
      >
        <Icon size={16} aria-hidden />
        {name}
      </Button>
    )
  })
}
