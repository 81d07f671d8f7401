/*
 * Signs in on a phone whose clock is three days off, either way, and has a colleague with a
 * correct clock raise an emergency. The alarm must reach the phone and be dismissible there,
 * without the phone having renewed its session.
 */
import { expect, test } from 'vitest'
import { PHONE, signIn, TEXTS, visit } from './visitor'

const { emergencyAlarm, emergencyQuick } = TEXTS.en.shell
const DAY = 24 * 60 * 60_000

test.each([3, -3])('a phone whose clock is %i days ahead works, and its alarm rings', async (days) => {
  const phone = await visit('/login', { viewport: PHONE })
  // Set before signing in, so the session is received under the wrong clock.
  await phone.clock.setSystemTime(Date.now() + days * DAY)
  const renewals: string[] = []
  phone.on('request', (request) => {
    if (request.url().includes('grant_type=refresh_token')) renewals.push(request.url())
  })
  await signIn(phone, 'employee@neighbour.example')
  await phone.getByRole('button', { name: emergencyQuick.action }).waitFor()

  // The number of days keeps the two runs apart: "3 days" and "-3 days" cannot match each other's
  // alarm.
  const description = `Fire after ${days} days`
  const colleague = await visit('/login')
  await signIn(colleague, 'owner@neighbour.example')
  await colleague.getByRole('button', { name: emergencyQuick.action }).click()
  await colleague.locator('[name=emergencyDescription]').fill(description)
  await colleague.getByRole('button', { name: emergencyQuick.submitAction }).click()

  const alarm = phone.getByRole('alertdialog', { name: emergencyAlarm.title })
  await alarm.getByText(description).waitFor()
  // Checked only after the alarm has arrived, so it covers the sign-in and the whole wait.
  expect(renewals).toEqual([])
  await alarm.getByRole('button', { name: emergencyAlarm.acknowledge }).click()
  await alarm.waitFor({ state: 'detached' })
})
