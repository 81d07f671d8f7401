/** What a form has stored under one of its fields, in one line. */
export function formatContextValue(value: unknown): string {
  if (value === null || value === undefined) return '—'
  if (Array.isArray(value)) return value.map(formatContextValue).join('; ')
  if (typeof value !== 'object') return String(value)
  return Object.entries(value)
    .map(([name, part]) => `${name}: ${formatContextValue(part)}`)
    .join(', ')
}
