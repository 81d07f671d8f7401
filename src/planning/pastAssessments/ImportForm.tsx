/*
 * Takes a chosen workbook from its recognised head to the entries that are imported. Sheet and
 * head belong to the parent: a change goes up through onSheet or onHead, comes back in file, and
 * the lines are parsed anew. The preview, the count on the button and the import all use that one
 * list, so what is checked is what is sent.
 */
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import type { ReadSheet } from '@/documents/readWorkbook'
import { Button } from '@/ui/Button'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import type { useFields } from '@/ui/useFields'
import { HeadFields } from './HeadFields'
import type { DetectedColumns } from './libraryColumns'
import { type LibraryLine, parseLibraryRows } from './libraryLines'
import { LinesPreview } from './LinesPreview'
import type { ChosenFile } from './UploadCard'

interface ImportFormProps {
  file: ChosenFile
  details: ReturnType<typeof useFields<Record<'title' | 'projectName' | 'visibility', string>>>
  isBusy: boolean
  onSheet: (sheet: ReadSheet) => void
  onHead: (head: DetectedColumns) => void
  onImport: (entries: LibraryLine[]) => void
}

export function ImportForm({ file, details, isBusy, onSheet, onHead, onImport }: ImportFormProps) {
  const { t } = useTranslation('methodStatements')
  const { sheets, sheet, head } = file
  // Without a hazard column nothing is parsed, and the empty list keeps the import button
  // disabled. The memo spares a new parse of the sheet when only the title or another detail is
  // typed.
  const lines = useMemo(
    () => (head.columns.hazard === undefined ? [] : parseLibraryRows(sheet.rows, head)),
    [sheet, head],
  )
  const { values, field } = details
  return (
    <form
      onSubmit={(event) => {
        // Stops the browser from submitting the form itself, which would reload the page and lose
        // the chosen file.
        event.preventDefault()
        onImport(lines)
      }}
    >
      {sheets.length > 1 && (
        <SelectField
          name="sheet"
          label={t('pastLib.sheet')}
          value={sheet.name}
          options={sheets.map(({ name }) => ({ value: name, label: name }))}
          onChange={({ target }) => onSheet(sheets.find(({ name }) => name === target.value)!)}
        />
      )}
      <HeadFields rows={sheet.rows} head={head} onChange={onHead} />
      <LinesPreview lines={lines} />
      <FormGrid columns={3}>
        <TextField {...field('title')} label={t('pastLib.titleLabel')} required />
        <TextField {...field('projectName')} label={t('projectNameLabel')} />
        <SelectField
          {...field('visibility')}
          label={t('pastLib.visibility')}
          options={[
            { value: 'PRIVATE', label: t('pastLib.private') },
            { value: 'ORGANIZATION', label: t('pastLib.organization') },
          ]}
        />
      </FormGrid>
      <Button type="submit" loading={isBusy} disabled={lines.length === 0 || !values.title.trim()}>
        {t('pastLib.import', { count: lines.length })}
      </Button>
    </form>
  )
}
