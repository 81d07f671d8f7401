const LINE = { style: 'thin' } as const
export const BORDER = { top: LINE, right: LINE, bottom: LINE, left: LINE }

/** How the cells of every workbook's tables look. */
export const CELL = { alignment: { wrapText: true, vertical: 'top' }, border: BORDER } as const

export const HEADER = {
  ...CELL,
  font: { bold: true },
  fill: { type: 'pattern', pattern: 'solid', fgColor: { rgb: 'E2E8F0' } },
} as const

/** Of what stands above a table. */
export const TITLE = { font: { bold: true, size: 14 } } as const
