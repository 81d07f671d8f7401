/*
 * Draws one button for each file format and runs the caller's `save` with the format that was
 * clicked. `useAction` holds which format is being made and what went wrong, so the buttons share
 * one busy state and one error message.
 */
import { FileSpreadsheet, FileText } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import type { ServiceResult } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import type { ReportId } from './reportDefinitions'

/**
 * The buttons and `ReportFormat` both follow from these keys: another entry adds a button, and
 * each `save` must then handle its format.
 */
const FORMATS = { xlsx: { icon: FileSpreadsheet, name: 'Excel' }, pdf: { icon: FileText, name: 'PDF' } }
export type ReportFormat = keyof typeof FORMATS

interface ExportButtonsProps {
  reportId: ReportId
  /** Nothing can be saved yet. */
  disabled?: boolean
  save: (format: ReportFormat) => Promise<ServiceResult<unknown>>
}

/** A register as a file, in the format of choice. */
export function ExportButtons({ reportId, disabled = false, save }: ExportButtonsProps) {
  const { t } = useTranslation(['reports', 'common'])
  const { run, busy, error } = useAction()
  const title = t('exportTitle', { report: t(`report.${reportId}.title`) })
  return (
    <>
      {(Object.keys(FORMATS) as ReportFormat[]).map((format) => {
        // Renamed with a capital, because JSX takes a lowercase name for an HTML tag.
        const { icon: Icon, name } = FORMATS[format]
        return (
          <Button
            key={format}
            variant="ghost"
            size="sm"
            title={title}
            disabled={disabled || busy !== null}
            loading={busy === format}
            onClick={() => run(format, () => save(format), { failed: t('common:genericError') })}
          >
            <Icon size={16} aria-hidden />
            {name}
          </Button>
        )
      })}
      <ErrorMessage>{error}</ErrorMessage>
    </>
  )
}
