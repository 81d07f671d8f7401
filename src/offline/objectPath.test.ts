/*
 * Checks how file names are cleaned and how a file's storage path is put together.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { attachmentObjectPath, sanitizeFileName } from './objectPath'

afterEach(() => vi.useRealTimers())

// The long name has 30 + 76 + 4 = 110 characters; the last 80 stay, and with them the extension.
test.each([
  ['Site photo (1).JPG', 'Site_photo_1_.JPG'],
  ['صورة الخندق.png', '_.png'],
  ['a__b.pdf', 'a_b.pdf'],
  ['../../secret', '.._.._secret'],
  [`${'a'.repeat(30)}${'b'.repeat(76)}.pdf`, `${'b'.repeat(76)}.pdf`],
  ['', 'file'],
])('stores %j as %s', (name, stored) => expect(sanitizeFileName(name)).toBe(stored))

test('stores a file in its record’s folder, under the day and a name of its own', () => {
  // The path takes the day in UTC; an hour further east it is already 6 March.
  vi.useFakeTimers({ now: new Date('2026-03-05T23:30:00Z') })
  const file = { organizationId: 'org', entity: 'PERMIT', entityId: 'p1', fileName: 'Hot work.pdf' }
  expect(attachmentObjectPath({ ...file, prefix: 'PTW-0001' })).toMatch(
    /^org\/PERMIT\/p1\/PTW-0001-2026-03-05-[0-9a-f]{8}-Hot_work\.pdf$/,
  )
  expect(attachmentObjectPath(file)).toMatch(/^org\/PERMIT\/p1\/2026-03-05-[0-9a-f]{8}-Hot_work\.pdf$/)
})
