/*
 * Shows the start of the parsed lines as a table and, below it, how many lines were found in all.
 * The columns share one builder, which takes the role for the heading and a reader for the value.
 */
import { useTranslation } from 'react-i18next'
import { Note } from '@/ui/Note'
import { Table, type TableColumn } from '@/ui/Table'
import type { LibraryRole } from './libraryColumns'
import type { LibraryLine } from './libraryLines'
import styles from './pastAssessments.module.css'

const SHOWN = 8

/** The first hazards as they would be kept, so that a wrong column is seen before the import. */
export function LinesPreview({ lines }: { lines: LibraryLine[] }) {
  const { t } = useTranslation('methodStatements')
  // The role serves as column key and as the end of the translation key, so heading and column
  // cannot drift apart.
  const column = (
    key: LibraryRole,
    onPhone: TableColumn<LibraryLine>['onPhone'],
    read: (line: LibraryLine) => string | number | null,
  ): TableColumn<LibraryLine> => ({
    key,
    header: t(`pastLib.field.${key}`),
    onPhone,
    // Only null becomes a dash; a 0 is shown as it is. The bdi keeps Arabic and English values
    // from reordering each other.
    render: (line) => <bdi>{read(line) ?? '—'}</bdi>,
  })
  return (
    <>
      <Table
        data={lines.slice(0, SHOWN)}
        getRowId={(line) => String(lines.indexOf(line))}
        columns={[
          column('step', undefined, ({ stepText }) => stepText),
          column('hazard', 'line', ({ hazardText }) => hazardText),
          column('is', 'field', ({ initialSeverity }) => initialSeverity),
          column('il', 'field', ({ initialLikelihood }) => initialLikelihood),
          column('controls', 'field', ({ controls }) => controls.join(' · ')),
          column('fs', 'field', ({ finalSeverity }) => finalSeverity),
          column('fl', 'field', ({ finalLikelihood }) => finalLikelihood),
        ]}
      />
      <div className={styles.found}>
        <Note>{t('pastLib.found', { count: lines.length })}</Note>
      </div>
    </>
  )
}
