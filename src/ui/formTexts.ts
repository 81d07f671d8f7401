/** A record's texts for a form, in which nothing chosen is ''. */
export const textsOf = <Name extends string>(
  names: readonly Name[],
  record: Partial<Record<Name, unknown>>,
) => Object.fromEntries(names.map((name) => [name, String(record[name] ?? '')])) as Record<Name, string>

/** What is sent: of what is chosen from a list or a calendar, nothing is null. */
export const sent = <Value>(
  values: Record<string, Value>,
  chosen: readonly string[],
): Record<string, Value | null> =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [name, chosen.includes(name) ? value || null : value]),
  )
