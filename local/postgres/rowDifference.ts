import type { Database } from './database.ts'

/** Where the SQL itself may bring rows: what of these is the same in every database, and their key where it is, too. */
const TABLES = `
  with columns as (
    select attrelid, attname, attnum, attidentity = '' and attgenerated = ''
      and coalesce(pg_get_expr(adbin, adrelid), '') !~ '^CURRENT_|(now|clock_timestamp|gen_random_uuid)[(]' as is_same
    from pg_attribute left join pg_attrdef on adrelid = attrelid and adnum = attnum
    where attnum > 0 and not attisdropped
  )
  select oid::regclass::text as name,
    (select json_agg(attname order by attnum) from columns where attrelid = oid and is_same) as columns,
    (select json_agg(attname) from pg_index join columns on attrelid = indrelid and attnum = any (indkey)
     where indrelid = oid and indisprimary having bool_and(is_same)) as key,
    exists (select from pg_constraint where confrelid = pg_class.oid) as "isNamed"
  from pg_class where relkind = 'r' and relnamespace = any ('{public, private, storage}'::regnamespace[])
    and relname !~ '_log$' and relname not in ('safety_hazards', 'safety_controls') order by oid`

interface Table {
  name: string
  columns: string[]
  key: string[] | null
  /** Whether records may name its rows. */
  isNamed: boolean
}

type Row = Record<string, string | null>

/** New work does not find such a row any longer; what was planned with it keeps it. */
const isPast = ({ is_active, active }: Row) => is_active === 'false' || active === 'false'

/** A table's rows, with names in place of ids, which are others in every database. */
async function readRows({ postgres }: Database, { name, columns }: Table, names: Map<string, string>) {
  const texts = columns.map((column) => `'${column}', "${column}"::text`)
  const { rows } = await postgres.query<{ id: string; row: Row }>(
    `select to_json(record) ->> 'id' as id, json_build_object(${texts.join()}) as row from ${name} record`,
  )
  for (const { id, row } of rows) names.set(id, row.code ?? row.name ?? row.title ?? id)
  return rows.flatMap(({ row }) => {
    const named = Object.entries(row).map(([column, value]) => [column, names.get(value ?? '') ?? value])
    return isPast(row) ? [] : [Object.fromEntries(named) as Row]
  })
}

const quote = (value: string | null) => (value === null ? 'null' : `'${value.replaceAll("'", "''")}'`)

/** What gives a table the rows that are only `fresh`, and takes those that are only `old`. */
function writeRows({ name, columns, key, isNamed }: Table, old: Row[], fresh: Row[]): string[] {
  if (old.length + fresh.length === 0) return []
  if (!key) {
    const told = [...old.map((row) => ['OLD', row]), ...fresh.map((row) => ['NEW', row])]
    const lines = told.map(([age, row]) => `-- ${age}: ${JSON.stringify(row)}`)
    return [`DECIDE HOW ${name} COMES TO ITS NEW ROWS;\n${lines.join('\n')}`]
  }
  const keyOf = (row: Row) => key.map((column) => `${column} = ${quote(row[column]!)}`).join(' and ')
  const removed = new Map(old.map((row) => [keyOf(row), row]))
  const written = fresh.map((row) => {
    const before = removed.get(keyOf(row))
    removed.delete(keyOf(row))
    if (!before)
      return `insert into ${name} (${columns.join(', ')}) values (${columns.map((column) => quote(row[column]!)).join(', ')});`
    // The rest may have been changed where it is installed, such as a country's time zone.
    const changed = columns.filter((column) => row[column] !== before[column])
    return `update ${name} set ${changed.map((column) => `${column} = ${quote(row[column]!)}`).join(', ')} where ${keyOf(row)};`
  })
  const asked = isNamed ? 'DECIDE WHAT RECORDS SAY THAT NAME THIS ROW;\n' : ''
  return [...written, ...[...removed.keys()].map((row) => `${asked}delete from ${name} where ${row};`)]
}

const HAZARDS = `
  select code, activity_key as activity, position, json_build_object(
    'code', code, 'severity', worst_severity, 'title', title, 'title_ar', title_ar, 'description', description,
    'description_ar', description_ar, 'controls', (
      select json_agg(json_build_object(
        'code', code, 'type', type, 'title', title, 'title_ar', title_ar, 'description', description,
        'description_ar', description_ar
      ) order by position)
      from safety_controls where hazard_id = hazard.id
    )
  )::text as text
  from safety_hazards hazard where is_current and organization_id is null order by activity_key, position`

interface Hazard {
  code: string
  activity: string
  position: number
  text: string
}

/** Whoever has planned with a hazard keeps its words, so others take its place. */
function writeHazards(old: Hazard[], fresh: Hazard[]): string[] {
  const knownAs = new Map(old.map((hazard) => [hazard.code, hazard]))
  const written = fresh.flatMap(({ code, activity, position, text }) => {
    const before = knownAs.get(code)
    knownAs.delete(code)
    const isSame = before?.text === text && before.activity === activity
    const words = JSON.stringify([JSON.parse(text)], null, 2)
    return [
      ...(isSame ? [] : [`select private.add_hazards('${activity}', $$${words}$$);`]),
      ...(before?.position === position ? [] : [changeHazard(code, `position = ${position}`)]),
    ]
  })
  return [...written, ...[...knownAs.keys()].map((code) => changeHazard(code, 'is_current = false'))]
}

const changeHazard = (code: string, change: string) =>
  `update safety_hazards set ${change} where code = '${code}' and is_current and organization_id is null;`

/** The SQL that gives one database the rows that another one has from the start. */
export async function findRowDifference(from: Database, to: Database): Promise<string[]> {
  const { rows: tables } = await to.postgres.query<Table>(TABLES)
  const written: string[] = []
  const [names, otherNames] = [new Map<string, string>(), new Map<string, string>()]
  for (const table of tables) {
    const old = await readRows(from, table, names)
    const fresh = await readRows(to, table, otherNames)
    const without = (rows: Row[], others: Row[]) => {
      const known = new Set(others.map((row) => JSON.stringify(row)))
      return rows.filter((row) => !known.has(JSON.stringify(row)))
    }
    written.push(...writeRows(table, without(old, fresh), without(fresh, old)))
  }
  const hazards = await Promise.all([from, to].map(({ postgres }) => postgres.query<Hazard>(HAZARDS)))
  return [...written, ...writeHazards(hazards[0]!.rows, hazards[1]!.rows)]
}
