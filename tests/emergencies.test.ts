import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { expectUsable, PHONE, signIn, TEXTS, visit } from './visitor'

const { emergencyAlarm, emergencyQuick } = TEXTS.en.shell
const { emergency } = TEXTS.en.records

/** Without being told, a device looks every ten seconds. */
const BEFORE_THE_NEXT_LOOK = 8000

/** Notes which sirens the page sounds, in place of a loudspeaker. */
async function listen(page: Page) {
  await page.addInitScript(() => {
    const heard: string[] = []
    Object.assign(window, { heard })
    const { prototype } = OscillatorNode
    const start = prototype.start
    prototype.start = function (...when) {
      if (this.type === 'sawtooth') heard.push('siren')
      Object.assign(window, { loudspeaker: this.context })
      return start.apply(this, when)
    }
  })
  await page.reload()
}

const sirens = (page: Page) => page.evaluate(() => (window as unknown as { heard: string[] }).heard.length)

async function report(page: Page, description: string) {
  await page.getByRole('button', { name: emergencyQuick.action }).click()
  await page.locator('[name=emergencyDescription]').fill(description)
  await page.getByRole('button', { name: emergencyQuick.submitAction }).click()
}

test('an emergency is seen and heard by everybody at once, until they acknowledge it', async () => {
  const reporter = await visit('/login')
  const colleague = await visit('/login', { viewport: PHONE })
  // Of the other organisation, so that the alarm covers no page of another journey.
  await signIn(reporter, 'employee@neighbour.example')
  await signIn(colleague, 'owner@neighbour.example')
  await colleague.getByRole('button', { name: emergencyQuick.action }).waitFor()
  await listen(colleague)
  await colleague.getByRole('button', { name: emergencyQuick.action }).waitFor()
  await colleague.waitForTimeout(500)

  await report(reporter, 'Fire at the ammonia tank')
  const alarm = colleague.getByRole('alertdialog', { name: emergencyAlarm.title })
  await alarm.getByText('Fire at the ammonia tank').waitFor({ timeout: BEFORE_THE_NEXT_LOOK })
  expect(await sirens(colleague)).toBe(1)
  await expectUsable(colleague)

  // A phone that slept offers its sound again.
  await colleague.evaluate(() => (window as unknown as { loudspeaker: AudioContext }).loudspeaker.suspend())
  const soundButton = alarm.getByRole('button', { name: emergencyAlarm.enableSound })
  await soundButton.click()
  await soundButton.waitFor({ state: 'detached' })

  // Lost requests silence nothing.
  await colleague.context().setOffline(true)
  await colleague.waitForTimeout(11_000)
  expect(await alarm.isVisible()).toBe(true)
  await colleague.context().setOffline(false)

  await alarm.getByRole('button', { name: emergencyAlarm.mute }).click()
  // Whoever reports knows already.
  expect(await reporter.getByRole('alertdialog').count()).toBe(0)
  await reporter.getByRole('button', { name: TEXTS.en.common.close, exact: true }).last().click()
  await report(reporter, 'Gas leak at gate 3')
  await alarm.getByText('Gas leak at gate 3').waitFor({ timeout: BEFORE_THE_NEXT_LOOK })
  expect(await sirens(colleague)).toBe(2)

  await alarm.getByRole('button', { name: emergencyAlarm.acknowledge }).click()
  await colleague.waitForURL('**/emergency')
  const receive = colleague.getByRole('button', { name: emergency.acknowledgeAction }).first()
  const { y } = (await receive.boundingBox())!
  expect(y).toBeLessThan(PHONE.height / 2)
  await receive.click()
  await colleague.getByText(emergency.status.ACKNOWLEDGED, { exact: true }).first().waitFor()
  await colleague.waitForTimeout(1000)
  expect(await alarm.isVisible()).toBe(false)

  // On the page that the alarm opens, too. Once it is over, nobody hears it any more.
  await reporter.reload()
  await report(reporter, 'Man overboard at the quay')
  await alarm.getByText('Man overboard at the quay').waitFor()
  await reporter.goto('/emergency')
  const resolve = reporter.getByRole('button', { name: emergency.resolveAction }).first()
  await resolve.click()
  await reporter.getByText(emergency.resolveNote).waitFor()
  await resolve.click()
  await alarm.waitFor({ state: 'detached', timeout: BEFORE_THE_NEXT_LOOK })
  await colleague.reload()
  await colleague.getByText(emergency.status.RESOLVED, { exact: true }).waitFor()
  expect(await sirens(colleague)).toBe(0)
  await expectUsable(colleague)
})
