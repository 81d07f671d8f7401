/*
 * Leads a workbook from picking to import. Picking reads it, chooses a sheet and detects its head;
 * the form then shows the result, and corrections replace the sheet or head in the state held
 * here. Importing sends the parsed lines together with the typed details. Success drops the file,
 * which closes the form and leaves the number of imported entries as a notice.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import { type ReadSheet, readWorkbook } from '@/documents/readWorkbook'
import { whileMaking } from '@/documents/whileMaking'
import { Card } from '@/ui/Card'
import { Notice } from '@/ui/Notice'
import { PickFileButton } from '@/ui/PickFileButton'
import { useFields } from '@/ui/useFields'
import { type LibraryVisibility, raLibraryRepository } from '../raLibraryRepository'
import { ImportForm } from './ImportForm'
import { type DetectedColumns, detectLibraryColumns } from './libraryColumns'
import type { LibraryLine } from './libraryLines'
import { likeliestSheet } from './likeliestSheet'

/**
 * Stands in when no head is recognised. It names no hazard column, so the form parses no lines
 * until somebody chooses one.
 */
const NOTHING_FOUND: DetectedColumns = { headerRow: 0, columns: {} }

export interface ChosenFile {
  name: string
  sheets: ReadSheet[]
  sheet: ReadSheet
  /** As it was recognised, and then as somebody has corrected it. */
  head: DetectedColumns
}

/** Reads an assessment out of a workbook on this device, and imports what its head tells, once somebody has checked that. */
export function UploadCard({ onImported }: { onImported: () => Promise<unknown> }) {
  const { t } = useTranslation('methodStatements')
  const { run, busy, error, setError } = useAction()
  const [file, setFile] = useState<ChosenFile | null>(null)
  const [imported, setImported] = useState<number | null>(null)
  const details = useFields({ title: '', projectName: '', visibility: 'PRIVATE' })

  // Serves both the first sheet and a later switch. The head is detected anew each time, so
  // corrections made on one sheet are not carried to another, where the columns may lie elsewhere.
  function openSheet(name: string, sheets: ReadSheet[], sheet: ReadSheet) {
    const head = detectLibraryColumns(sheet.rows)
    // The empty string also clears the message that an earlier, unrecognised sheet has left.
    setError(head ? '' : t('pastLib.notDetected'))
    setFile({ name, sheets, sheet, head: head ?? NOTHING_FOUND })
  }

  function handlePick(picked: File) {
    // Takes away the notice of the previous import, which would otherwise seem to speak of the new
    // file.
    setImported(null)
    return run('read', () => whileMaking(() => readWorkbook(picked)), {
      failed: t('pastLib.readError'),
      done: (sheets) => {
        // Suggests the file name without its ending as the title: 'Site A.xlsx' becomes 'Site A'.
        // It can still be changed in the form.
        details.change({ title: picked.name.replace(/\.xlsx?$/i, '') })
        openSheet(picked.name, sheets, likeliestSheet(sheets)!)
      },
    })
  }

  const { title, projectName, visibility } = details.values
  // The file name comes as a parameter because file may be null at this point; the caller passes
  // it from where the form is shown. The cast on visibility holds as long as the form offers only
  // the values of LibraryVisibility.
  const handleImport = (fileName: string, entries: LibraryLine[]) =>
    run(
      'import',
      () =>
        raLibraryRepository.importFile({
          title,
          projectName,
          fileName,
          visibility: visibility as LibraryVisibility,
          entries,
        }),
      {
        failed: t('saveError'),
        done: (answer) => {
          // The count is the one the repository answers with, not the number of lines sent.
          setImported(answer.entries)
          setFile(null)
          return onImported()
        },
      },
    )

  return (
    <Card title={t('pastLib.uploadTitle')} note={t('pastLib.uploadHint')}>
      {imported !== null && <Notice tone="success">{t('pastLib.imported', { count: imported })}</Notice>}
      <PickFileButton
        label={t('pastLib.choose')}
        accept=".xlsx"
        file={file}
        loading={busy === 'read'}
        onPick={(picked) => void handlePick(picked)}
      />
      <ErrorMessage>{error}</ErrorMessage>
      {file && file.sheet.rows.length > 0 && (
        <ImportForm
          file={file}
          details={details}
          isBusy={busy === 'import'}
          onSheet={(sheet) => openSheet(file.name, file.sheets, sheet)}
          onHead={(head) => setFile({ ...file, head })}
          onImport={(entries) => void handleImport(file.name, entries)}
        />
      )}
    </Card>
  )
}
