/**
 * What somebody typed, for a filter that `or` takes: `name.ilike.${quotedFilter(`*${typed}*`)}`. Unquoted, a comma or a
 * bracket in it would end the condition, and the rest be read as the next one.
 */
export const quotedFilter = (typed: string) => `"${typed.replaceAll(/["\\]/g, '\\$&')}"`
