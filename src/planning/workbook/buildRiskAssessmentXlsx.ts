/*
 * Puts together the workbook that is handed out: the assessment form, the guide to its numbers and
 * the notes. The form is built first because it also yields the notes, which then fill the third
 * sheet. Sheet content, print setup, name and widths are spread into one object for each sheet and
 * passed to writeWorkbook in the order of the tabs.
 */
import { estimateLineCount } from '@/documents/estimateLineCount'
import { setOut } from '@/documents/spannedCells'
import { sheetName, type WorkbookSheet, writeWorkbook } from '@/documents/writeWorkbook'
import type { RiskAssessment } from '../riskAssessmentRecords'
import {
  ASSESSMENT_WIDTHS,
  buildAssessmentSheet,
  type RiskWorkbookOptions,
  type WorkbookNote,
} from './buildAssessmentSheet'
import { buildGuideSheet } from './buildGuideSheet'
import { rowHeightForLines, sheetPieces, type WorkbookTexts } from './sheetPieces'

/** Spreadsheet programs call a file with a longer footer damaged. */
const LONGEST_FOOTER = 255

/** "&" begins a command there. */
function footerOf(title: string | null) {
  // "&L" and "&R" open the left and right parts, "&8" sets the size, and "&P / &N" prints page and
  // page count. The fixed words come first in the left part, so a title that begins with a digit
  // cannot be read as part of the size.
  const [start, end] = ['&L&8', '&R&8&P / &N']
  let text = ''
  // Goes by whole characters and adds "&&" as one piece, so the cut never leaves half a pair that
  // would swallow the "&" of "&R". The codes take 4 + 11 of the 255, which leaves 240 for the
  // text.
  for (const sign of `NORVA Site Safety - ${title ?? ''}`) {
    const next = sign === '&' ? '&&' : sign
    if (start.length + text.length + next.length + end.length > LONGEST_FOOTER) break
    text += next
  }
  return start + text + end
}

function printedOn(orientation: 'landscape' | 'portrait', title: string | null) {
  return {
    pageSetup: {
      orientation,
      horizontalCentered: true,
      margins: { left: 0.25, right: 0.25, top: 0.5, bottom: 0.6, header: 0.3, footer: 0.3 },
    },
    headerFooter: { oddFooter: footerOf(title) },
  } satisfies Partial<WorkbookSheet>
}

function buildNotesSheet(notes: WorkbookNote[], { t, lang }: WorkbookTexts) {
  const { cell, text, head } = sheetPieces(lang)
  // The limits of 90 and 40 match the widths of the text columns given to this sheet below; change
  // them together.
  const lines = notes.map((note) => ({
    cells: [
      cell(note.step, { isAtTop: true }),
      text(note.hazard, { bold: true, isAtTop: true }),
      text(note.text, { isAtTop: true }),
    ],
    height: rowHeightForLines(Math.max(estimateLineCount(note.text, 90), estimateLineCount(note.hazard, 40))),
  }))
  // Without notes a single row with a dash follows the heads, so the sheet does not look cut off.
  return setOut([
    { cells: [head('#'), head(t('xlsx.cols.hazard')), head(t('xlsx.cols.notes'))], height: 22 },
    ...(lines.length > 0 ? lines : [{ cells: [cell(''), cell(''), text('—')] }]),
  ])
}

/** An assessment as contractors know it on paper, with what its numbers mean and what it rests on. */
export function buildRiskAssessmentXlsx(
  assessment: RiskAssessment,
  options: RiskWorkbookOptions,
): Promise<Blob> {
  const { t, lang } = options
  // The notes are taken out here, so that what is left can be spread into the first sheet as it
  // is.
  const { notes, ...form } = buildAssessmentSheet(assessment, options)
  const shared = { isRightToLeft: lang === 'ar', isWithoutGrid: true }
  const title = assessment.methodStatementTitle
  return writeWorkbook(
    {
      ...shared,
      ...form,
      ...printedOn('landscape', title),
      name: sheetName(t('xlsx.sheetAssessment')),
      widths: ASSESSMENT_WIDTHS,
      freezePane: { rows: 6 },
      repeatedRows: [5, 6],
    },
    {
      ...shared,
      ...buildGuideSheet(options),
      ...printedOn('portrait', title),
      name: sheetName(t('xlsx.sheetGuide')),
      widths: Array.from({ length: 7 }, () => 16),
    },
    {
      ...shared,
      ...buildNotesSheet(notes, options),
      ...printedOn('landscape', title),
      name: sheetName(t('xlsx.sheetNotes')),
      widths: [6, 40, 90],
      freezePane: { rows: 1 },
    },
  )
}
