/** Brings what somebody made of a value together with what a colleague made of it. */
export type Merges<Values> = {
  [Name in keyof Values]?: (was: Values[Name], mine: Values[Name], theirs: Values[Name]) => Values[Name]
}

/** What somebody changed in a record, laid over what colleagues have made of it since. */
export function mergeEdits<Values extends object>(
  was: Values,
  mine: Values,
  theirs: Values,
  merges: Merges<Values> = {},
): Values {
  const merged = { ...theirs }
  for (const name of Object.keys(mine) as (keyof Values)[])
    if (JSON.stringify(mine[name]) !== JSON.stringify(was[name]))
      merged[name] = merges[name]?.(was[name], mine[name], theirs[name]) ?? mine[name]
  return merged
}

/**
 * A list as somebody made it of `was`, with what others have added since, and without what they took away. What was changed
 * stays in its place.
 */
export function mergeLists<Item>(was: readonly Item[], mine: readonly Item[], theirs: readonly Item[]) {
  const [before, here, there] = [was, mine, theirs].map(
    (list) => new Set(list.map((item) => JSON.stringify(item))),
  )
  const isIn = (list: Set<string> | undefined, item: Item) => list!.has(JSON.stringify(item))
  return [
    ...[...mine.entries()].filter(([, item]) => isIn(there, item) || !isIn(before, item)),
    ...[...theirs.entries()].filter(([, item]) => !isIn(before, item) && !isIn(here, item)),
  ]
    .toSorted(([place], [other]) => place - other)
    .map(([, item]) => item)
}

/** For a record whose lists are lists of independent things, and whose objects hold independent values. */
export const mergesOfParts = <Values extends object>(record: Values) =>
  Object.fromEntries(
    Object.entries(record)
      .filter(([, value]) => typeof value === 'object' && value !== null)
      .map(([name, value]) => [name, Array.isArray(value) ? mergeLists : mergeEdits]),
  ) as Merges<Values>
