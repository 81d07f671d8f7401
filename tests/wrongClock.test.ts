import { expect, test } from 'vitest'
import { PHONE, signIn, TEXTS, visit } from './visitor'

const { emergencyAlarm, emergencyQuick } = TEXTS.en.shell
const DAY = 24 * 60 * 60_000

test.each([3, -3])('a phone whose clock is %i days ahead works, and its alarm rings', async (days) => {
  const phone = await visit('/login', { viewport: PHONE })
  await phone.clock.setSystemTime(Date.now() + days * DAY)
  const renewals: string[] = []
  phone.on('request', (request) => {
    if (request.url().includes('grant_type=refresh_token')) renewals.push(request.url())
  })
  await signIn(phone, 'employee@neighbour.example')
  // What was reported while nobody looked is found by asking, not heard.
  const description = `Fire after ${days} days`
  await phone.getByRole('button', { name: emergencyQuick.action }).click()
  await phone.locator('[name=emergencyDescription]').fill(description)
  await phone.getByRole('button', { name: emergencyQuick.submitAction }).click()
  const alarm = phone.getByRole('alertdialog', { name: emergencyAlarm.title })
  await alarm.getByText(description).waitFor()
  await phone.reload()
  await alarm.getByText(description).waitFor()
  expect(renewals).toEqual([])
  await alarm.getByRole('button', { name: emergencyAlarm.acknowledge }).click()
  await alarm.waitFor({ state: 'detached' })
})
