import { normalizeMatchText } from '../factorSuggest'
import { cellText, type SheetRow } from '@/documents/readWorkbook'

/** What a column of an assessment tells, in the order in which the columns are offered. */
export const LIBRARY_ROLES = [
  'step',
  'hazard',
  'persons',
  'impact',
  'is',
  'il',
  'controls',
  'fs',
  'fl',
] as const
export type LibraryRole = (typeof LIBRARY_ROLES)[number]

/** The column of each role, counted from 0. */
export type LibraryColumns = Partial<Record<LibraryRole, number>>

export interface DetectedColumns {
  /** The last row of the head, counted from 0. */
  headerRow: number
  columns: LibraryColumns
}

interface HeaderWords {
  /** The surest first. */
  sought: string[]
  /** A column that says one of these tells something else. */
  barred: string[]
}

const words = (sought: string, barred = ''): HeaderWords => ({
  sought: sought.split('|'),
  barred: barred ? barred.split('|') : [],
})

const SEVERITY = words('شده|severity')
const LIKELIHOOD = words('احتمال|likelihood|probability')

/** As `normalizeMatchText` leaves them. */
const LIBRARY_HEADER_WORDS: Record<LibraryRole, HeaderWords> = {
  step: words(
    'خطوات العمل|خطوه العمل|خطوات|خطوه|النشاط|المهمه|الاعمال|work step|step|activity|task|work sequence',
    'المصاحبه|associated',
  ),
  hazard: words(
    'تحديد المخاطر|تحديد الخطر|hazard identification|الخطر المحدد|مصدر الخطر|الخطر|المخاطر|hazard',
    'تصنيف|classification|category|نوع|type|تاثير|impact|تقييم|rating',
  ),
  persons: words('الاشخاص المعرض|المعرض|الاشخاص|المتاثر|persons|people|exposed|who'),
  impact: words('تاثير الخطر|تاثير|الاثر|العواقب|impact|consequence|effect'),
  is: SEVERITY,
  il: LIKELIHOOD,
  controls: words(
    'وسائل التحكم|اجراءات التحكم|الاجراءات الوقائيه|control measures|الضوابط|controls|mitigation|التحكم|control',
    'نوع|type',
  ),
  fs: SEVERITY,
  fl: LIKELIHOOD,
}

/** A title and some lines about the job may stand above the head. */
const SEARCHED_ROWS = 25

const headerText = (cell: SheetRow[number]) => normalizeMatchText(cellText(cell)).replace(/\s+/g, ' ').trim()

const saysHeader = (text: string) =>
  Object.values(LIBRARY_HEADER_WORDS).some(({ sought }) => sought.some((word) => text.includes(word)))

/** The columns that a head would have if it began in this row. */
function readHead(own: string[], below: string[]): LibraryColumns | null {
  const joined = Array.from({ length: Math.max(own.length, below.length) }, (_, column) =>
    `${own[column] ?? ''} ${below[column] ?? ''}`.trim(),
  )
  const columns: LibraryColumns = {}
  const find = (role: LibraryRole, heads: string[], from = 0, to = heads.length) => {
    const { sought, barred } = LIBRARY_HEADER_WORDS[role]
    const taken = Object.values(columns)
    const places = heads.flatMap((head, column) =>
      column >= from && column < to && !taken.includes(column) && !barred.some((word) => head.includes(word))
        ? column
        : [],
    )
    for (const word of sought) {
      const column = places.find((place) => heads[place]!.includes(word))
      if (column !== undefined) return (columns[role] = column)
    }
    return undefined
  }
  if (find('hazard', own) === undefined) return null
  const controls = find('controls', own)
  if (controls === undefined) return null
  for (const role of ['step', 'persons', 'impact'] as const) find(role, joined)
  // The same words head both ratings: the first stands before the controls, and what remains behind them.
  for (const role of ['is', 'il'] as const) find(role, joined, 0, controls)
  for (const role of ['fs', 'fl'] as const) find(role, joined, controls + 1)
  return columns
}

const holdsNumber = (row: string[]) => row.some((text) => /^\p{Nd}+([.٫]\p{Nd}+)?$/u.test(text))

/** A second row of the head names parts of columns, and holds no numbers. */
const continuesHead = (row: string[]) => row.filter(saysHeader).length >= 2 && !holdsNumber(row)

/**
 * Finds the head of an assessment, in Arabic or English: a title can read like one, but the head names the most columns. A
 * hazard below it can name more, but holds a number.
 */
export function detectLibraryColumns(rows: readonly SheetRow[]): DetectedColumns | null {
  const heads = rows.slice(0, SEARCHED_ROWS + 1).map((row) => Array.from(row, headerText))
  let best: DetectedColumns | null = null
  for (const [place, own] of heads.slice(0, SEARCHED_ROWS).entries()) {
    if (best && holdsNumber(own)) continue
    const below = heads[place + 1] ?? []
    const columns = readHead(own, below)
    if (columns && Object.keys(columns).length > Object.keys(best?.columns ?? {}).length) {
      best = { headerRow: continuesHead(below) ? place + 1 : place, columns }
    }
  }
  return best
}
