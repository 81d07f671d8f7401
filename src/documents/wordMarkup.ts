import { directionOf } from '@/core/directionOf'
import { wholeNumbers } from '@/ui/phoneNumbers'
import { withoutUnseen } from './withoutUnseen'

export type Alignment = 'start' | 'end' | 'center'

export interface RunStyle {
  /** In points. */
  size?: number
  bold?: boolean
  colour?: string
}

export interface CellStyle extends RunStyle {
  /** How many columns of the grid it takes. */
  span?: number
  fill?: string
  align?: Alignment
  /** Lets a long word stand whole in a narrow column. */
  isTight?: boolean
  /** A heading: the next row begins on the same page. */
  isHeading?: boolean
}

// Lengths are in twentieths of a point, font sizes in half points. Word processors call a file damaged whose elements
// do not stand in the order of the standard.

export const PAGE = { width: 11906, height: 16838, margin: 720 }

export const DOCX_GRID_COLUMNS = 12
export const DOCX_COLUMN_WIDTH = Math.floor((PAGE.width - 2 * PAGE.margin) / DOCX_GRID_COLUMNS)

export const FONTS = '<w:rFonts w:ascii="Arial" w:hAnsi="Arial" w:cs="Arial" w:eastAsia="Arial"/>'

export const escapeXml = (text: string) =>
  withoutUnseen(text)
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replaceAll('"', '&quot;')

/** A date, a phone number or an English sentence, whose groups and signs would change places between Arabic words. */
const isFromLeft = (text: string) => /[\p{L}\d]/u.test(text) && !/\p{Script=Arabic}/u.test(text)

const LEFT_TO_RIGHT_MARK = '\u200e'

/** A text within an Arabic one. Each of its lines keeps its signs where they were written. */
export const withinArabic = (text: string) =>
  isFromLeft(text) ? text.replace(/[^\r\n]+/g, `${LEFT_TO_RIGHT_MARK}$&${LEFT_TO_RIGHT_MARK}`) : text

/** A text in one style; its line breaks stay. */
export function docxRuns(text: string, style: RunStyle, rightToLeft: boolean): string {
  // Some word processors go by the run's direction, others by the signs in it.
  if (rightToLeft && isFromLeft(text)) return docxRuns(withinArabic(text), style, false)
  const { size = 9, bold, colour } = style
  const halfPoints = Math.round(size * 2)
  const properties = [
    FONTS,
    bold ? '<w:b/><w:bCs/>' : '',
    colour ? `<w:color w:val="${colour}"/>` : '',
    `<w:sz w:val="${halfPoints}"/><w:szCs w:val="${halfPoints}"/>`,
    rightToLeft ? '<w:rtl/>' : '',
  ].join('')
  const run = (content: string) => `<w:r><w:rPr>${properties}</w:rPr>${content}</w:r>`
  return (isFromLeft(text) ? text : wholeNumbers(text))
    .split(/\r?\n/)
    .map((line) => run(`<w:t xml:space="preserve">${escapeXml(line)}</w:t>`))
    .join(run('<w:br/>'))
}

/** Word processors mirror left and right themselves where a paragraph runs from the right. */
const SIDES = { start: 'left', end: 'right', center: 'center' }

export const docxParagraph = (
  content: string,
  rightToLeft: boolean,
  align: Alignment = 'start',
  after = 0,
  isHeading = false,
) =>
  `<w:p><w:pPr>${isHeading ? '<w:keepNext/>' : ''}${rightToLeft ? '<w:bidi/>' : ''}` +
  `<w:spacing w:before="20" w:after="${after}" w:line="264" w:lineRule="auto"/>` +
  `<w:jc w:val="${SIDES[align]}"/></w:pPr>${content}</w:p>`

/** What stands between two tables, which would otherwise grow together. */
export const docxSpacer = (rightToLeft: boolean) => docxParagraph('', rightToLeft, 'start', 60)

const marginsOf = (widths: Partial<Record<'top' | 'left' | 'bottom' | 'right', number>>) =>
  Object.entries(widths)
    .map(([side, width]) => `<w:${side} w:w="${width}" w:type="dxa"/>`)
    .join('')

export function docxCell(
  text: string,
  { span = 1, fill, align, isTight, isHeading, ...style }: CellStyle,
  rightToLeft: boolean,
) {
  const properties = [
    `<w:tcW w:w="${DOCX_COLUMN_WIDTH * span}" w:type="dxa"/>`,
    span > 1 ? `<w:gridSpan w:val="${span}"/>` : '',
    fill ? `<w:shd w:val="clear" w:color="auto" w:fill="${fill}"/>` : '',
    isTight ? `<w:tcMar>${marginsOf({ left: 10, right: 10 })}</w:tcMar>` : '',
    '<w:vAlign w:val="center"/>',
  ].join('')
  const isFromRight = rightToLeft || directionOf(text) === 'rtl'
  const paragraph = docxParagraph(docxRuns(text, style, isFromRight), isFromRight, align, 0, isHeading)
  return `<w:tc><w:tcPr>${properties}</w:tcPr>${paragraph}</w:tc>`
}

/** A row is as high as its text, and at least this high. */
export const docxRow = (cells: string[], height = 340) =>
  `<w:tr><w:trPr><w:cantSplit/><w:trHeight w:val="${height}"/></w:trPr>${cells.join('')}</w:tr>`

const BORDERS = ['top', 'left', 'bottom', 'right', 'insideH', 'insideV']
  .map((side) => `<w:${side} w:val="single" w:sz="4" w:space="0" w:color="000000"/>`)
  .join('')

/** Takes rows whose cells span the 12 columns of the grid. In a document that runs from the right, so do they. */
export function docxTable(rows: string[], rightToLeft: boolean) {
  const properties = [
    rightToLeft ? '<w:bidiVisual/>' : '',
    `<w:tblW w:w="${DOCX_GRID_COLUMNS * DOCX_COLUMN_WIDTH}" w:type="dxa"/>`,
    `<w:tblBorders>${BORDERS}</w:tblBorders>`,
    '<w:tblLayout w:type="fixed"/>',
    `<w:tblCellMar>${marginsOf({ top: 30, left: 80, bottom: 30, right: 80 })}</w:tblCellMar>`,
  ].join('')
  const grid = `<w:gridCol w:w="${DOCX_COLUMN_WIDTH}"/>`.repeat(DOCX_GRID_COLUMNS)
  return `<w:tbl><w:tblPr>${properties}</w:tblPr><w:tblGrid>${grid}</w:tblGrid>${rows.join('')}</w:tbl>`
}
