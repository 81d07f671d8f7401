import { condition } from '../tables/conditions.ts'
import { Values } from '../tables/source.ts'
import { splitList } from '../tables/text.ts'
import type { PublishedTable } from './tables.ts'

/** Values travel in a list of their own, `$2`. */
class ListedValues extends Values {
  override add(value: string): string {
    this.list.push(value)
    return `($2 ->> ${this.list.length - 1})`
  }
}

/** What `status=eq.OPEN,site_id=in.(1,2)` asks of a row, as SQL. Refuses what the table cannot answer. */
export function filterSql({ table, name, columns }: PublishedTable, filter: string) {
  const source = {
    name: table,
    from: name,
    alias: 'seen',
    columns: new Map(columns.map((column) => [column.name, column.sqlType])),
  }
  const conditions = splitList(filter).map((part) => part.replace('=', '.'))
  const values = new ListedValues()
  return { sql: condition(source, 'and', `(${conditions.join(',')})`, values), values: values.list }
}

/** The ids that a filter insists on, such as the recipient's. */
export const idsIn = (filter: string): [column: string, id: string][] =>
  splitList(filter).flatMap((part) => {
    const [, column, id] = /^(\w+)=eq\.([\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12})$/.exec(part) ?? []
    return column && id ? [[column, id]] : []
  })
