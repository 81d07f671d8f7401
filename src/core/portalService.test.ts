/*
 * Checks how a contractor's file name becomes part of its storage path.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { answerRequests } from '@/testing/answering'
import { portalService } from './portalService'

afterEach(() => vi.unstubAllGlobals())

// The last 80 characters are kept, so 116 letters plus ".pdf" leave 76 and the extension.
test.each([
  ['شهادة  Omar (new).pdf', '_Omar_new_.pdf'],
  [`${'a'.repeat(116)}.pdf`, `${'a'.repeat(76)}.pdf`],
])('a contractor’s file %j is stored as %s', async (name, stored) => {
  const asked = answerRequests({})
  await portalService.upload('org/delta', new File(['a paper'], name), '1')
  expect(asked).toEqual([`/storage/v1/object/task-evidence/org/delta/portal/1-${stored}`])
})
