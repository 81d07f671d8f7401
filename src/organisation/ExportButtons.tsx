import { FileSpreadsheet, FileText } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import type { OnPage } from '@/documents/pdf'
import { whileMaking } from '@/documents/whileMaking'
import { Button } from '@/ui/Button'
import { Note } from '@/ui/Note'
import type { ReportId } from './reportTable'

const FORMATS = { xlsx: { icon: FileSpreadsheet, name: 'Excel' }, pdf: { icon: FileText, name: 'PDF' } }
export type ReportFormat = keyof typeof FORMATS

interface ExportButtonsProps {
  reportId: ReportId
  /** Nothing can be saved yet. */
  disabled?: boolean
  /** What it saves is chosen by the fields beside it. */
  sends?: boolean
  /** Throws why there is no file. */
  save: (format: ReportFormat, onPage: OnPage) => Promise<void>
}

/** Documents of fewer pages are there before anybody reads how far they are. */
const LONG = 10

/** A register as a file, in the format of choice. */
export function ExportButtons({ reportId, disabled = false, sends, save }: ExportButtonsProps) {
  const { t } = useTranslation(['reports', 'common'])
  const { run, busy, error } = useAction()
  const [progress, setProgress] = useState('')
  const start = (format: ReportFormat) => {
    setProgress('')
    const onPage: OnPage = (page, pages) => pages > LONG && setProgress(t('common:page', { page, pages }))
    return run(format, () => whileMaking(() => save(format, onPage)), { failed: t('common:genericError') })
  }
  const title = t('exportTitle', { report: t(`report.${reportId}.title`) })
  return (
    <>
      {(Object.keys(FORMATS) as ReportFormat[]).map((format) => {
        const { icon: Icon, name } = FORMATS[format]
        return (
          <Button
            key={format}
            variant="ghost"
            size="sm"
            sends={sends}
            title={title}
            disabled={disabled || busy !== null}
            loading={busy === format}
            onClick={() => start(format)}
          >
            <Icon size={16} aria-hidden />
            {name}
          </Button>
        )
      })}
      {busy && progress && <Note>{progress}</Note>}
      <ErrorMessage>{error}</ErrorMessage>
    </>
  )
}
