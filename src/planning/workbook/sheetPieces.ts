/*
 * Gives the sheets of the workbook one look. sheetPieces fixes the language once and returns cell
 * makers, of which text, label and head are cell with other defaults; a look given by the caller
 * is spread last and wins over them. Colours are hex digits without "#", as the cell styles take
 * them.
 */
import type { TFunction } from 'i18next'
import type { CellStyle, CellValue } from 'hucre/xlsx'
import { BORDER } from '@/documents/cellStyles'
import type { SpannedCell } from '@/documents/spannedCells'
import type { LanguageCode } from '@/core/translations'
import { type RiskLevel, workbookLevelPalette } from '../riskAssessments/riskLevels'

export interface WorkbookTexts {
  t: TFunction<'methodStatements'>
  lang: LanguageCode
}

export const NAVY = '002060'
export const BLUE = '0070C0'
export const GREY = 'D9D9D9'
export const WHITE = 'FFFFFF'
export const GREEN = '006100'
export const RED = 'C00000'

interface Look {
  columns?: number
  rows?: number
  bold?: boolean
  italic?: boolean
  /** In points. */
  size?: number
  colour?: string
  fill?: string
  /** Runs from the side on which reading begins. */
  isText?: boolean
  isAtTop?: boolean
  /**
   * Leaves out the border.
   */
  isBare?: boolean
}

/** The cells of a form in one language. */
export function sheetPieces(lang: LanguageCode) {
  function cell(value: CellValue | undefined, look: Look = {}): SpannedCell {
    // Size is in points, and 10 unless the caller says otherwise.
    const { columns, rows, bold, italic, size = 10, colour, fill, isText, isAtTop, isBare } = look
    const style: CellStyle = {
      font: { name: 'Arial', size, bold, italic, ...(colour && { color: { rgb: colour } }) },
      alignment: {
        wrapText: true,
        vertical: isAtTop ? 'top' : 'center',
        horizontal: isText ? (lang === 'ar' ? 'right' : 'left') : 'center',
      },
      ...(fill && { fill: { type: 'pattern', pattern: 'solid', fgColor: { rgb: fill } } }),
      ...(!isBare && { border: BORDER }),
    }
    // An empty string becomes null but keeps its style, so the box is still drawn. A 0 is blanked
    // in the same way.
    return { value: value || null, style, columns, rows }
  }
  return {
    cell,
    text: (value: CellValue | undefined, look?: Look) => cell(value, { isText: true, ...look }),
    label: (value: CellValue | undefined, look?: Look) => cell(value, { bold: true, fill: GREY, ...look }),
    /** Above a column, or a part of the form. */
    head: (value: CellValue | undefined, look?: Look) =>
      cell(value, { bold: true, colour: WHITE, fill: BLUE, ...look }),
  }
}

/** As a cell's look. */
export function levelLook(level: RiskLevel): Look {
  // The palette's colours begin with one sign more than the cell styles take, so the first
  // character is cut off.
  const { background, text } = workbookLevelPalette[level]
  return { bold: true, fill: background.slice(1), colour: text.slice(1) }
}

/** In points. */
export const rowHeightForLines = (lines: number) => Math.max(20, Math.ceil(lines * 13.5 + 8))
