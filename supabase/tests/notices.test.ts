import { expect, test } from 'vitest'
import shell from '../../src/locales/en/shell.json' with { type: 'json' }

const SCHEMAS = import.meta.glob<string>('../schemas/*.sql', {
  eager: true,
  query: '?raw',
  import: 'default',
})

/** The functions that tell people, and which of their arguments names the notice. */
const TELLING = new Map([
  ['notify', [1]],
  ['notify_of_record', [1]],
  ['tell_of_permit', [1]],
  ['remind', [1]],
  // What is due, and what is late.
  ['remind_of_date', [1, 2]],
])

/** The notices that these functions are called with: a name, or one in each branch of a `case`. */
function findSent() {
  const sent = new Set<string>()
  let sql = Object.values(SCHEMAS).join('').replaceAll(/--.*/g, '')
  // Brackets go from the innermost on, so that a call's own arguments are left between its commas.
  for (let before = ''; before !== sql;) {
    before = sql
    sql = sql.replaceAll(/(\w*)\(([^()]*)\)/g, (_, name: string, args: string) => {
      const named = TELLING.get(name)?.map((place) => args.split(',')[place]) ?? []
      for (const [, notice] of named.join(' ').matchAll(/(?<!when )'(\w+)'/g)) sent.add(notice!)
      return ''
    })
  }
  return sent
}

/** These begin or end the name of a record's kind or status. */
const PARTS = ['TASK_', '_APPROVAL_REQUESTED']

/** No call has their whole name. */
const OTHERS = {
  APP_UPDATE_AVAILABLE: 'not sent: the page about the application says it',
  EQUIPMENT_INSPECTION_FAILED: 'not sent: ASSET_INSPECTION_FAILED says the same',
  PERMIT_SUBMITTED: 'not sent: PERMIT_ACTION_REQUIRED says the same',
  TASK_CHANGES_REQUESTED: 'a status',
  TASK_PUBLISHED: 'a status',
}

test('whatever people are told of has its words, and what has words is told', () => {
  const worded = Object.keys(shell.notifications.types)
  expect([...findSent(), ...Object.keys(OTHERS)].toSorted()).toEqual([...worded, ...PARTS].toSorted())
})
