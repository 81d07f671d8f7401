/*
 * Drives the banner and the check behind it with prepared answers to requests, then tests version
 * wording and platform detection as plain functions. openPage stands for a page load: modules
 * start anew, while local storage carries over what the device kept. A kept status must be written
 * before openPage, since the check reads it while being imported.
 */
import { fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { answerRequests, unreached } from '@/testing/answering'
import { APP_VERSION } from '@/core/appVersion'
import { formatVersion } from './appVersionNumber'
import { detectUpdatePlatform } from './updateService'

const ADDRESS = '/rest/v1/rpc/get_norva_site_safety_update_status'

const newer = (changes: object = {}) => ({
  updateAvailable: true,
  mandatory: false,
  latest: { version: '2.5.0', summaryEn: 'Faster.', summaryAr: 'أسرع.', releaseType: 'MINOR' },
  downloadUrl: null,
  installedVersion: APP_VERSION,
  checkedAt: '2026-03-01T10:00:00Z',
  ...changes,
})

/** The page just loaded: the check begins anew, with what the device kept. */
async function openPage(answer: unknown) {
  // The check's state lives in module variables; without this reset, a second openPage would go on
  // with the status and start time of the first.
  vi.resetModules()
  const asked = answerRequests({ [ADDRESS]: answer })
  const { UpdateBanner } = await import('./UpdateBanner')
  const { checkForUpdates, useUpdateStatus } = await import('./updateCheck')
  render(
    <MemoryRouter>
      <UpdateBanner />
    </MemoryRouter>,
  )
  return { asked, checkForUpdates, check: renderHook(useUpdateStatus).result }
}

beforeEach(() => vi.stubGlobal('scrollTo', () => {}))
afterEach(() => vi.unstubAllGlobals())

test('a newer version is offered until it is put off, and a required one cannot be', async () => {
  await openPage(newer())
  await screen.findByText('A new version 2.5 is available.')
  expect(screen.getByRole<HTMLButtonElement>('button', { name: /Download update/ }).disabled).toBe(true)
  fireEvent.click(screen.getByRole('button', { name: 'Later' }))
  expect(screen.queryByRole('status')).toBeNull()

  await openPage(newer({ mandatory: true }))
  await screen.findByText('Update to version 2.5 is required.')
  expect(screen.queryByRole('button', { name: 'Later' })).toBeNull()
})

test('what was known stays when a check fails, and checks do not follow each other too closely', async () => {
  localStorage.norva_site_safety_update_state = JSON.stringify(newer())
  const { asked, checkForUpdates, check } = await openPage(unreached)
  await screen.findByText('A new version 2.5 is available.')
  // The check made on mounting has to fail first: while it runs, `checking` turns away further
  // calls, and the minute's gap would go untested.
  await waitFor(() => expect(check.current.lastError).not.toBeNull())
  await checkForUpdates()
  expect(asked).toEqual([ADDRESS])
  await checkForUpdates(true)
  expect(asked).toHaveLength(2)
})

test('what another version of the application kept counts for nothing', async () => {
  localStorage.norva_site_safety_update_state = JSON.stringify(newer({ installedVersion: '1.0' }))
  await openPage(unreached)
  // There is no event to wait for when nothing appears, so the failing check gets 20 ms before the
  // banner is looked for.
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(screen.queryByRole('status')).toBeNull()
})

// A third number of zero is dropped, and "3" is filled up to 3.0.0 first. Four parts, a capital V
// or five digits in front are no version and come back unchanged.
test.each([
  ['2.4.1', '2.4.1'],
  ['2.4.0', '2.4'],
  ['v12.3.45', '12.3.45'],
  ['3', '3.0'],
  ['1.2.3.4', '1.2.3.4'],
  ['V2.4', 'V2.4'],
  ['12345.0', '12345.0'],
])('version %s reads %s', (version, shown) => expect(formatVersion(version)).toBe(shown))

test.each([
  ['https:', 'web', 'WEB'],
  ['https:', 'android', 'ANDROID'],
  ['app:', 'web', 'WINDOWS'],
] as const)('%s in the shell %s is %s', (protocol, shell, platform) => {
  expect(detectUpdatePlatform(protocol, shell)).toBe(platform)
})
