import { expect, test } from 'vitest'
import shell from '../../src/locales/en/shell.json' with { type: 'json' }

const MIGRATIONS = import.meta.glob<string>(
  // The file of notifications itself only says which of them are urgent.
  ['../migrations/*.sql', '!../migrations/0150_notifications.sql'],
  { eager: true, query: '?raw', import: 'default' },
)

/** Never sent, and why. */
const NEVER_SENT = {
  APP_UPDATE_AVAILABLE: 'the page about the application says it',
  EQUIPMENT_INSPECTION_FAILED: 'ASSET_INSPECTION_FAILED says the same',
  PERMIT_SUBMITTED: 'PERMIT_ACTION_REQUIRED says the same',
}

test('whatever people can be told of is sent by some migration', () => {
  const sql = Object.values(MIGRATIONS).join('')
  const isSent = (notice: string) =>
    // A task's notice is named by its new status.
    sql.includes(`'${notice}'`) || (notice.startsWith('TASK_') && sql.includes(`'${notice.slice(5)}'`))
  const silent = Object.keys(shell.notifications.types).filter((notice) => !isSent(notice))
  expect(silent.toSorted()).toEqual(Object.keys(NEVER_SENT))
})
