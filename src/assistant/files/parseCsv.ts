/** The cells of a CSV file. Programs in countries with a decimal comma put semicolons between them. */
export function parseCsv(text: string): string[][] {
  // The default only satisfies the type, since split gives at least one part even for an empty
  // text.
  const [firstLine = ''] = text.split('\n')
  // A tie goes to the comma. "Name;Price, net;Date" has three parts by semicolon and two by comma,
  // so the semicolon wins.
  const separator = firstLine.split(';').length > firstLine.split(',').length ? ';' : ','
  const rows: string[][] = []
  let row: string[] = []
  let cell = ''
  let isQuoted = false

  function endCell() {
    row.push(cell)
    cell = ''
  }
  function endRow() {
    endCell()
    rows.push(row)
    row = []
  }

  for (let place = 0; place < text.length; place++) {
    const sign = text[place]!
    if (sign === '"') {
      // Within quotes a doubled quote is one quote of the cell, and ++place steps over the second.
      if (isQuoted && text[place + 1] === '"') cell += text[++place]
      else isQuoted = !isQuoted
    } else if (isQuoted) cell += sign
    else if (sign === separator) endCell()
    else if (sign === '\n') endRow()
    else if (sign === '\r') {
      // Before a line feed the return is dropped, or one line break would end two rows.
      if (text[place + 1] !== '\n') endRow()
    } else cell += sign
  }
  // Ends a last row that has no line break behind it.
  if (cell || row.length > 0) endRow()
  return rows.filter((cells) => cells.some((one) => one.trim()))
}
