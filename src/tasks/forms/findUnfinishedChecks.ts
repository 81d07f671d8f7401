/*
 * Finds the checks that were begun but lack a usable answer, and words what each still wants. The
 * entries are read into answers, the form's `checks` sort these into parts, and any undefined
 * value in a begun part becomes the label of its field.
 */
import { isShown, readAnswers, type ActivityForm, type Check, type Entries } from './activityForm'
import type { Entry, Field, FormText, Row, TranslateForm } from './fields'
import { missingCells } from './measuredPeriods'

interface UnfinishedCheck {
  kind: Check['kind']
  /** What it still wants. */
  fields: FormText[]
}

const isFilled = (row: Row) => Object.values(row).some(Boolean)

/**
 * Compares the raw entry, so unreadable text in a number field counts as begun, while a box ticked
 * and cleared again does not.
 */
const isBegun = ({ start }: Field, entry: Entry) =>
  Array.isArray(entry) ? entry.some(isFilled) : entry !== start

function missingInRows({ columns = {} }: Field, rows: Row[]) {
  const begun = rows.filter(isFilled)
  // With no row begun, the first stands for all, so its columns are named once and not for each
  // empty row.
  return (begun.length ? begun : rows.slice(0, 1)).flatMap((row) => missingCells(columns, row))
}

/** The checks for which something was entered that cannot be used, or not yet. */
export function findUnfinishedChecks({ fields, checks }: ActivityForm, entries: Entries): UnfinishedCheck[] {
  const isBegunHere = (name: string) => {
    const field = fields[name]
    return field !== undefined && isShown(field, entries) && isBegun(field, entries[name]!)
  }

  function missingIn(part: Record<string, unknown>) {
    return Object.entries(part).flatMap(([name, value]) => {
      const field = fields[name]
      if (field?.control === 'rows') return missingInRows(field, entries[name] as Row[])
      return field && value === undefined ? [field.label] : []
    })
  }

  return (checks?.(readAnswers(fields, entries)) ?? [])
    .map(({ kind, needs = {}, alsoTakes = [] }) => {
      const begun = [needs, ...alsoTakes].filter((part) => Object.keys(part).some(isBegunHere))
      // Beginning an optional part also calls for `needs`, but optional parts not begun are never
      // asked for.
      const wanted = new Set(begun.length ? [needs, ...begun] : [])
      return { kind, fields: [...new Set([...wanted].flatMap(missingIn))] }
    })
    .filter((check) => check.fields.length > 0)
}

export function describeUnfinished({ kind, fields }: UnfinishedCheck, t: TranslateForm, language: string) {
  const labels = fields.map((label) => t('fieldNamed', { label: t(label) }))
  return t('stillNeeds', { check: t(`check.${kind}`), fields: new Intl.ListFormat(language).format(labels) })
}
