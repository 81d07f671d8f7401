/** Spreadsheet programs run a text that begins like this as a formula. A plain number, also with a sign, is none. */
const isFormula = (text: string) => /^[=+\-@\t\r]/.test(text) && !/^[+-]?\d+([.,]\d+)*$/.test(text)

function cell(value: string) {
  const text = isFormula(value) ? `'${value}` : value
  return /[",\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text
}

/** A file of comma-separated values that spreadsheet programs read as UTF-8. */
export const writeCsv = (lines: string[][]) =>
  new Blob([`\ufeff${lines.map((line) => line.map(cell).join(',')).join('\r\n')}`], {
    type: 'text/csv;charset=utf-8',
  })
