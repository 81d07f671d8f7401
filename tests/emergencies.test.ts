import { createClient } from '@supabase/supabase-js'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { fetchFromBackend } from '@/core/fetchFromBackend'
import { application } from './application'
import { expectUsable, PHONE, signIn, TEXTS, visit } from './visitor'

const { emergencyAlarm, emergencyQuick } = TEXTS.en.shell
const { emergency, rollcall } = TEXTS.en.records

/** What a page asks when it looks for emergencies. */
const LOOK = /\/notifications\?.*EMERGENCY_REPORTED/

/** What the page of these tests has beside its own. */
interface Listening {
  heard: string[]
  loudspeaker: AudioContext
  lookAgain: () => void
}

/**
 * Notes which sirens the page sounds, in place of a loudspeaker. Comes back when the page is told of emergencies. Until
 * `lookAgain` it does not look for them by itself, as it does every ten seconds.
 */
async function listen(page: Page) {
  await page.addInitScript(() => {
    const heard: string[] = []
    const { prototype } = OscillatorNode
    const start = prototype.start
    prototype.start = function (...when) {
      if (this.type === 'sawtooth') heard.push('siren')
      Object.assign(window, { loudspeaker: this.context })
      return start.apply(this, when)
    }
    const looks: (() => void)[] = []
    const repeat = window.setInterval.bind(window)
    const lookAgain = () => looks.forEach((look) => repeat(look, 1000))
    const hold = (work: () => void, pause: number) =>
      pause === 10_000 ? -looks.push(work) : repeat(work, pause)
    Object.assign(window, { heard, lookAgain, setInterval: hold })
  })
  // Its last sockets end here, and are not taken for new ones.
  await page.goto('about:blank')
  const isTold = new Promise<void>((resolve) =>
    page.on('websocket', (socket) =>
      socket.on('framereceived', ({ payload }) => {
        if (/emergency-alarm.*phx_reply.*postgres_changes/.test(String(payload))) resolve()
      }),
    ),
  )
  await page.goto('/dashboard')
  await isTold
}

const sirens = (page: Page) => page.evaluate(() => (window as unknown as Listening).heard.length)

/** Waits until the page has looked for emergencies again and read the answer, so that it asks once more. */
async function lookTwice(page: Page) {
  await page.waitForResponse(LOOK)
  await page.waitForResponse(LOOK)
}

async function report(page: Page, description: string) {
  // In a hurry, and with gloves on.
  await page.getByRole('button', { name: emergencyQuick.action }).dblclick()
  // Whoever works for two organisations sees whom they alarm.
  await page.getByRole('dialog').getByText('الواحة للمقاولات').waitFor()
  await page.locator('[name=emergencyDescription]:focus').fill(description)
  await page.getByRole('button', { name: emergencyQuick.submitAction }).click()
}

test('an emergency is seen and heard by everybody at once, until they acknowledge it', async () => {
  const reporter = await visit('/login')
  const colleague = await visit('/login', { viewport: PHONE })
  // In an organisation without an emergency so far.
  await signIn(reporter, 'employee@neighbour.example')
  await signIn(colleague, 'owner@neighbour.example')
  await colleague.getByRole('button', { name: emergencyQuick.action }).waitFor()
  await listen(colleague)

  await report(reporter, 'Fire at the ammonia tank')
  const alarm = colleague.getByRole('alertdialog', { name: emergencyAlarm.title })
  await alarm.getByText('Fire at the ammonia tank').waitFor()
  await expect.poll(() => sirens(colleague)).toBe(1)
  await expectUsable(colleague)

  // A phone that slept offers its sound again, and so does one whose sound has failed, as on a busy machine.
  await colleague.evaluate(() => (window as unknown as Listening).loudspeaker.suspend().catch(() => {}))
  const soundButton = alarm.getByRole('button', { name: emergencyAlarm.enableSound })
  await soundButton.click()
  await soundButton.waitFor({ state: 'detached' })

  // A failure silences nothing.
  await colleague.route(LOOK, (route) => route.fulfill({ status: 500 }))
  await colleague.evaluate(() => (window as unknown as Listening).lookAgain())
  await lookTwice(colleague)
  expect(await alarm.isVisible()).toBe(true)
  await colleague.unroute(LOOK)

  await alarm.getByRole('button', { name: emergencyAlarm.mute }).click()
  const heard = await sirens(colleague)
  // Whoever reports knows already.
  expect(await reporter.getByRole('alertdialog').count()).toBe(0)
  await reporter.getByRole('button', { name: TEXTS.en.common.close, exact: true }).last().click()
  await report(reporter, 'Gas leak at gate 3')
  await alarm.getByText('Gas leak at gate 3').waitFor()
  await expect.poll(() => sirens(colleague)).toBe(heard + 1)

  // The moment in which they arrive lasts until it is over here: a press by finger does nothing, and a key works.
  const moment = await colleague.context().newCDPSession(colleague)
  await moment.send('Animation.setPlaybackRate', { playbackRate: 0 })
  await alarm.getByRole('button', { name: emergencyAlarm.acknowledge }).click()
  await colleague.waitForURL('**/emergency')
  const receive = colleague.getByRole('button', { name: emergency.acknowledgeAction })
  await expect.poll(async () => (await receive.first().boundingBox())!.y).toBeLessThan(PHONE.height / 2)
  const { x, y } = (await receive.first().boundingBox())!
  await colleague.mouse.click(x + 20, y + 20)
  expect(await receive.count()).toBe(2)
  await receive.first().press('Enter')
  await colleague.getByText(emergency.status.ACKNOWLEDGED, { exact: true }).first().waitFor()
  await moment.send('Animation.setPlaybackRate', { playbackRate: 1 })
  await lookTwice(colleague)
  expect(await alarm.isVisible()).toBe(false)

  // On the page that the alarm opens, too. Once it is over, nobody hears it any more.
  await reporter.reload()
  await report(reporter, 'Man overboard at the quay')
  await alarm.getByText('Man overboard at the quay').waitFor()
  await reporter.getByRole('button', { name: emergencyQuick.numbers }).click()
  await reporter.getByText(rollcall.noPlans).waitFor()
  await reporter.getByRole('button', { name: emergency.resolveAction }).first().click()
  await reporter.getByText(emergency.resolveNote).waitFor()
  // While it waits for the roll call it has another name, and the next emergency's button has this one.
  await reporter
    .getByRole('button', { name: emergency.resolveAction, description: emergency.resolveNote })
    .click()
  await alarm.waitFor({ state: 'detached' })
  await colleague.reload()
  await colleague.getByText(emergency.status.RESOLVED, { exact: true }).waitFor()
  expect(await sirens(colleague)).toBe(0)
  await expectUsable(colleague)
})

/** Opens the application's client on a phone with this session, and answers whether its session is still there in the end. */
async function keepsSession(session: string) {
  const kept = new Map([['session', session]])
  const { auth } = createClient(application.address, 'sb_publishable_local', {
    global: { fetch: fetchFromBackend(async () => undefined) },
    auth: {
      storageKey: 'session',
      storage: {
        getItem: (key) => kept.get(key) ?? null,
        setItem: (key, value) => void kept.set(key, value),
        removeItem: (key) => void kept.delete(key),
      },
    },
    realtime: { transport: WebSocket as never },
  })
  await auth.getSession()
  return kept.has('session')
}

test('of the phones that a site opens at once none is signed out, and a call that waited on one arrives', async () => {
  const phone = await visit('/login', { viewport: PHONE })
  const colleague = await visit('/login')
  await signIn(phone, 'employee@neighbour.example')
  await signIn(colleague, 'owner@neighbour.example')
  await phone.getByRole('button', { name: emergencyQuick.action }).waitFor()
  // Among so many phones a sign-in may be refused.
  await colleague.getByRole('button', { name: emergencyQuick.action }).waitFor()
  await phone.context().setOffline(true)
  await report(phone, 'Man under the beam')
  await phone.getByText(emergencyQuick.waits).first().waitFor()
  const session = await phone.evaluate(() => {
    const kept = JSON.parse(localStorage.norva_site_safety_session)
    return (localStorage.norva_site_safety_session = JSON.stringify({ ...kept, expires_at: 1 }))
  })

  const others: Promise<boolean>[] = []
  await phone.route(
    /refresh_token/,
    async (route) => {
      let response
      do {
        others.push(...Array.from({ length: 60 }, () => keepsSession(session)))
        response = await route.fetch()
      } while (response.status() !== 429)
      await route.fulfill({ response })
    },
    { times: 1 },
  )
  await phone.context().setOffline(false)

  const alarm = colleague.getByRole('alertdialog', { name: emergencyAlarm.title })
  await alarm.getByText('Man under the beam').waitFor()
  expect(new Set(await Promise.all(others))).toEqual(new Set([true]))
})
