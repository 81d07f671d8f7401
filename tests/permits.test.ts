/*
 * Takes a confined space permit through its whole life with three people on devices of their own,
 * and then checks smaller promises about printing, scrolling and returning to a permit. In the
 * long test the pages share only the permit's address, so a step taken on one device shows on
 * another after a reload, or by the page's own doing where the test says so. The order of steps is
 * part of what is tested: the start is refused until the air, the control and the signature are in
 * place. The shorter tests open pages of their own.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { connectAs } from './connectAs'
import { drawOn, expectUsable, PHONE, photo, signIn, TEXTS, visit } from './visitor'

const { en, ar } = TEXTS
const AREA = 'Valve chamber 3'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
/**
 * Presses the same answer for all questions of a section in one go. The clicks run inside the
 * page, without Playwright's waiting for each button, so the section has to be on the page
 * already; with no match this does nothing and raises no error.
 */
const answer = (page: Page, section: string, name: string) =>
  page
    .locator('section', { has: page.getByText(section, { exact: true }) })
    .getByRole('button', { name, exact: true })
    .evaluateAll((buttons: HTMLElement[]) => buttons.forEach((button) => button.click()))

/** Where only one person can take the next step, the form chooses them once it knows. */
const seeNextPerson = (page: Page) =>
  expect.poll(() => page.locator('[name^=next-]').first().inputValue()).not.toBe('')

/** Each has a device of their own, on which the permit is open. */
async function open(person: string, address: string, isOnPhone = true) {
  // Without options the visit keeps its defaults, and the officer's page is then read with the
  // English texts.
  const page = await visit(address, isOnPhone ? { viewport: PHONE, language: 'ar' } : {})
  await signIn(page, person)
  // The steps that follow press buttons inside the card, so they must wait until the card named in
  // the address has unfolded.
  await page.locator('article[data-focused] [aria-expanded=true]').waitFor()
  return page
}

test('work in a confined space begins when all that it needs is true, and stops at two taps', async () => {
  const requester = await visit('/permits', { viewport: PHONE, language: 'ar' })
  await signIn(requester, 'employee')
  await press(requester, ar.permits.new)
  await requester.locator('[name=permit-permitType]').selectOption('CONFINED_SPACE')
  await requester.locator('[name=permit-parentPermitId]').selectOption({ index: 1 })
  await requester.locator('[name=permit-area]').fill(AREA)
  await requester.locator('[name=permit-description]').fill('تغيير حشو الصمام')
  // A phone reloads a page by itself when it is short of memory.
  await requester.reload()
  // The wizard goes on after the reload without typing anything again, so the area and description
  // must have survived it for the later search by area to succeed.
  await requester.getByLabel(/Khaled Ibrahim/).check()
  await press(requester, ar.permits.wizard.createAndNext)

  await requester.getByText(ar.permits.section.HAZARD, { exact: true }).waitFor()
  await answer(requester, ar.permits.section.QUESTION, ar.permits.answer.YES)
  await answer(requester, ar.permits.section.HAZARD, ar.permits.answer.NO)
  // Reloaded between answering and saving, so the answers have to outlast the page before they
  // have reached the server through the button.
  await requester.reload()
  await press(requester, ar.permits.wizard.saveAndNext)
  await press(requester, ar.permits.wizard.allYes)
  await expectUsable(requester)
  await press(requester, ar.permits.wizard.saveAndNext)
  await requester.locator('[name=permit-details-standbyName]').fill('هاني رزق')
  await press(requester, ar.permits.wizard.saveAndNext)
  // Submitting before the next person has been filled in would send the form with that choice
  // still empty.
  await seeNextPerson(requester)
  await press(requester, ar.permits.route.act.SUBMIT)

  const entry = requester.locator('article', { hasText: AREA })
  await entry.getByText(ar.permits.status.SUBMITTED).first().waitFor()
  // The card's id is 'permit-' followed by the permit's own id; cutting off the prefix gives the
  // address that the others open.
  const address = `/permits?focus=${(await entry.getAttribute('id'))!.replace('permit-', '')}`

  const areaOwner = await open('work.supervisor', address)
  await press(areaOwner, ar.permits.route.act.AREA_SIGN)
  await seeNextPerson(areaOwner)
  await press(areaOwner, ar.permits.form.confirm)
  await areaOwner.getByText(ar.permits.route.stage.SAFETY_APPROVAL).first().waitFor()

  const officer = await open('admin', address, false)
  await press(officer, en.permits.route.act.APPROVE)
  await press(officer, en.permits.form.confirm)
  await press(officer, en.permits.act.PRESTART)
  // The officer tries too early on purpose: no air has been measured yet, and the refusal has to
  // name that as a reason.
  const refusal = officer.getByRole('status').filter({ hasText: en.permits.blocked })
  expect(await refusal.textContent()).toContain(en.permits.blocker.GAS_TEST_REQUIRED)

  await requester.goto(address)
  // The oxygen value is written with a decimal comma, as 20,9, and must be understood as a number.
  const air = { 'O₂ %': '20,9', 'LEL %': '0', 'H₂S ppm': '2' }
  // Fills in only the readings it is given, saves, and waits for the verdict within the gas
  // section, so the next reading cannot overtake this one.
  const testAir = async (readings: Partial<typeof air>, verdict: string) => {
    await requester.getByLabel(ar.permits.gas.by).fill('هاني رزق')
    for (const [name, value] of Object.entries(readings)) await requester.getByLabel(name).fill(value)
    await press(requester, ar.permits.gas.save)
    await requester.locator('details[id^=gas-]').getByText(verdict, { exact: true }).first().waitFor()
  }
  // The digits ٢٠٠ are 200, written as an Arabic keyboard writes them.
  await testAir({ ...air, 'H₂S ppm': '٢٠٠' }, ar.permits.gas.result.FAIL)
  // Hydrogen sulphide is left out after the failed 200, so the page must ask for it and recall
  // that number. The characters around the name are Unicode isolates, which keep Latin text in
  // order within an Arabic sentence; without them the exact match would fail.
  await testAir(
    { 'O₂ %': '20,9', 'LEL %': '0' },
    ar.permits.warnings.GAS_TO_MEASURE.replace('{{name}}', '\u2068H₂S\u2069').replace('{{stated}}', '200'),
  )
  // Only a full set of good readings, with 2 where 200 stood, clears the way.
  await testAir(air, ar.permits.gas.result.PASS)
  await press(requester, ar.criticalControls.permitCard.verify)
  await requester.locator('[id^=controls-] input[type=file]').first().setInputFiles(photo('detector'))
  await press(requester, ar.criticalControls.verify.save)
  // The next step begins once the count shows that the one control is verified, not merely that
  // the button was pressed.
  await requester.locator('[id^=controls-] summary', { hasText: '1/1' }).waitFor()
  await press(requester, ar.permits.ack.record)
  await drawOn(requester.locator('canvas'))
  await press(requester, ar.permits.ack.save)
  await requester.locator('[id^=ack-] summary', { hasText: '1/1' }).waitFor()
  await expectUsable(requester)

  await officer.reload()
  // Locators are looked up anew at each use, so both stay valid while the page swaps one button
  // for the other.
  const start = officer.getByRole('button', { name: en.permits.act.START, exact: true })
  const prestart = officer.getByRole('button', { name: en.permits.act.PRESTART, exact: true })
  // The clock may make it ready at any moment.
  await start.or(prestart).waitFor()
  // The button may vanish between the look and the click, when the permit becomes ready by itself.
  // That failed click is let go, because the wait for the start button below decides.
  if (await prestart.isVisible()) await prestart.click({ timeout: 5000 }).catch(() => {})
  await start.waitFor()
  await requester.reload()
  await press(requester, ar.permits.act.START)
  await press(requester, ar.permits.form.confirm)
  // These are the two taps of the title: stop, then confirm.
  await press(requester, ar.permits.act.SUSPEND)
  await press(requester, ar.permits.form.confirm)
  await requester.getByText(ar.permits.life.stopped).waitFor()

  // Nobody touches the other device.
  await officer.getByText(en.permits.trigger.CHANGED_CONDITIONS).first().waitFor()
  // Nobody goes back in on the air of before.
  await requester.locator('details[id^=gas-] summary').click()
  // The value 3 differs from the earlier 2, so the awaited text can come only from this new
  // measurement and not from one already listed.
  await testAir({ ...air, 'H₂S ppm': '3' }, 'H₂S 3 ppm')
  await officer.reload()
  await press(officer, en.permits.act.RESUME)
  await press(officer, en.permits.form.confirm)
  await officer.getByText(en.permits.status.RESUMED).first().waitFor()

  // The phone comes out of a pocket.
  await requester.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await requester.getByText(ar.permits.status.RESUMED).first().waitFor()
  await press(requester, ar.permits.act.HAND_BACK)
  await requester.getByLabel(ar.permits.form.equipmentState).fill('الصمام مركب والغرفة مغلقة')
  await requester.getByLabel(ar.permits.form.areaSafe).check()
  await press(requester, ar.permits.form.confirm)
  await requester.getByText(ar.permits.status.HANDED_BACK).first().waitFor()
  await officer.reload()
  await press(officer, en.permits.act.CLOSE)
  await press(officer, en.permits.form.confirm)
  // Looks only inside the focused card, with the exact word, so that another closed permit or a
  // longer text cannot satisfy the wait.
  await officer
    .locator('article[data-focused]')
    .getByText(en.permits.status.CLOSED, { exact: true })
    .first()
    .waitFor()
})

test('what somebody typed in lines is printed in lines', async () => {
  const typed = ['Cut the old rail', 'Weld the new one', 'Grind the seam']
  // One hour in milliseconds; the permit runs from one hour ahead to two hours ahead, so it lies
  // wholly in the future.
  const hour = 3_600_000
  const client = await connectAs('employee')
  const { data } = await client.rpc('create_norva_site_safety_permit', {
    p_fields: {
      permitType: 'GENERAL',
      area: 'Hall 9',
      description: typed.join('\n'),
      validFrom: new Date(Date.now() + hour).toISOString(),
      validTo: new Date(Date.now() + 2 * hour).toISOString(),
    },
  })
  const page = await visit(`/permits?focus=${data.permitId}`)
  await signIn(page, 'employee')
  // Printing opens a new window, and waiting for it starts before the click so that it is not
  // missed.
  const [paper] = await Promise.all([
    page.waitForEvent('popup'),
    page.locator('article[data-focused]').getByRole('button', { name: en.permits.route.print }).click(),
  ])
  const description = paper.locator('td', { hasText: typed[0] })
  // The inner text follows what is displayed, so a line break that the styling swallows would join
  // the three lines and fail.
  await expect.poll(async () => (await description.innerText()).split('\n')).toEqual(typed)
})

test('the next permit that somebody taps stays under the finger', async () => {
  const page = await visit('/permits', { viewport: PHONE, language: 'ar' })
  await signIn(page, 'work.supervisor')
  const lines = page.locator('article > button')
  for (const line of [lines.first(), lines.nth(1), lines.nth(2)]) {
    await line.scrollIntoViewIfNeeded()
    // The last part of the open card may still arrive, and moves what stands below.
    const y = await line.evaluate((button: HTMLElement) => {
      const { top } = button.getBoundingClientRect()
      button.click()
      return top
    })
    // With 0 decimals the position may differ by less than half a pixel. Polling allows the page
    // to settle after one card closes and another opens.
    await expect.poll(async () => (await line.boundingBox())!.y).toBeCloseTo(y, 0)
    // The card's content must have arrived before the next round measures, or it would shift the
    // following line at the wrong moment.
    await page.getByText(ar.permits.field.requestedBy, { exact: true }).waitFor()
  }
})

test('whoever reads the plan of a permit comes back to that permit, and to no other', async () => {
  const page = await visit('/permits', { viewport: PHONE, language: 'ar' })
  await signIn(page, 'admin')
  const opened = page.locator('article > [aria-expanded=true]')
  // The list of open cards must have exactly one entry, so a second card left open fails as surely
  // as the wrong one.
  const expectOnly = (name: string) =>
    expect.poll(() => opened.allTextContents()).toEqual([expect.stringContaining(name)])

  await page.getByRole('button', { name: ar.permits.type.LIFTING }).click()
  await page.locator('article a[href^="/lift-plans"]').click()
  await page.waitForURL(/lift-plans/)
  await page.goBack()
  await expectOnly(ar.permits.type.LIFTING)
  // Being open is not enough: the card must also stand in the upper half of the screen after going
  // back.
  await expect.poll(async () => (await opened.boundingBox())!.y).toBeLessThan(PHONE.height / 2)

  await page.getByRole('button', { name: ar.permits.type.EXCAVATION }).click()
  // The address visited first named no permit, so the card opened last must be remembered across a
  // reload as well.
  await page.reload()
  await expectOnly(ar.permits.type.EXCAVATION)
})
