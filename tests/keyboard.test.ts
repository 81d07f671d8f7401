/*
 * Works the pages mostly by keys and checks after a step which element has the focus. press puts
 * the focus on a button and strikes Enter; expectFocus then polls, because the page moves the
 * focus only once it has drawn the result. Within a test the steps build on one another, on one
 * page. Where keys go to page.keyboard without a target, they land on whatever has the focus, so
 * the typing itself fails if the focus is wrong.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { DESK, signIn, TEXTS, visit } from './visitor'

const { emergency, privacy: requests } = TEXTS.en.records
const { assetPages, people, shell, common, permits, privacy, registers } = TEXTS.en

/** Waits until this has the focus. */
const expectFocus = (place: Locator) =>
  expect.poll(() => place.evaluate((element) => element === document.activeElement)).toBe(true)

async function press(button: Locator) {
  await button.focus()
  await button.press('Enter')
}

const openFromMenu = (page: Page, name: string) =>
  press(page.getByRole('navigation').getByRole('link', { name, exact: true }))

test('the keyboard begins each step of a form with its name, and ends at what became of it', async () => {
  const page = await visit('/permits')
  await signIn(page, 'employee')
  // A locator looks anew at each use, so this follows the wizard to whichever step is current. The
  // later filter by text makes sure that it is the next step and no longer the first.
  const step = page.locator('[aria-current=step]')
  await press(page.getByRole('button', { name: permits.new }))
  await expectFocus(step)
  await page.locator('[name=permit-description]').fill('Change the seal of the pump')
  await press(page.getByRole('button', { name: permits.wizard.createAndNext }))
  await expectFocus(step.filter({ hasText: permits.wizard.steps.hazards }))
  await press(page.getByRole('button', { name: permits.wizard.closeKeep }))
  const entry = page.getByRole('button', { name: 'Change the seal of the pump' })
  await expectFocus(entry)
  // Drops the first seven characters of the article's id; the rest is what the address takes as
  // focus. It is read here, while the entry is still on the page.
  const address = `/permits?focus=${(await page.locator('article', { has: entry }).getAttribute('id'))!.slice(7)}`

  // A press on a text goes on from there.
  await page.getByText(permits.field.requestedBy, { exact: true }).first().click()
  await page.keyboard.press('Tab')
  // A click on plain text focuses nothing, but the browser starts the next Tab from there. If Tab
  // went back to the top of the page, no focused element would be found inside this article.
  await expectFocus(page.locator('article', { has: entry }).locator(':focus'))

  // A full load, so the focus on the entry can come from the address alone and not from what was
  // pressed before.
  await page.goto(address)
  await expectFocus(entry)
})

test('whoever has no mouse never loses their place', async () => {
  const page = await visit('/dashboard')
  await signIn(page, 'owner')
  await page.waitForURL('**/dashboard')
  await expectFocus(page.getByRole('main'))
  await openFromMenu(page, shell.items.emergency)
  await expectFocus(page.getByRole('main', { name: emergency.title }))
  await expect.poll(() => page.title()).toContain(emergency.title)

  // A field keeps the focus once it is sent, and a button that was refused gets it back from the alert.
  const description = page.locator('[name=description]')
  await description.fill('Fire at the ammonia tank')
  await description.press('Enter')
  await page.getByText(emergency.status.OPEN, { exact: true }).first().waitFor()
  await expectFocus(description)
  const receive = page.getByRole('button', { name: emergency.acknowledgeAction })
  // Answers in the server's place, so the emergency's status does not change and the same button
  // is still there to get the focus back.
  await page.route('**/rpc/*emergency_status', (route) => route.fulfill({ status: 500, json: {} }))
  await press(receive)
  await expectFocus(page.getByRole('alertdialog').getByRole('button'))
  await page.keyboard.press('Escape')
  await expectFocus(receive)

  // What closing ends is heard before the button that does it.
  await press(page.getByRole('button', { name: emergency.resolveAction }))
  await expectFocus(page.locator('[tabindex]:focus', { hasText: emergency.resolveNote }))
  // The button that opens this step and the one that confirms it bear the same name; the
  // description tells them apart.
  const resolve = page.getByRole('button', {
    name: emergency.resolveAction,
    description: emergency.resolveNote,
  })
  await resolve.waitFor()
  await page.keyboard.press('Tab')
  await expectFocus(resolve)

  await openFromMenu(page, shell.items.people)
  const invite = page.getByRole('button', { name: people.invite.action })
  await press(invite)
  const dialog = page.getByRole('dialog')
  await expectFocus(dialog)
  // Checked after each Tab and not just at the end, since the focus could slip into the page
  // behind the dialog for one step and come back.
  for (let count = 0; count < 12; count++) {
    await page.keyboard.press('Tab')
    // After its last button the browser's own follow.
    expect(await page.locator('#root :focus').count()).toBe(0)
  }
  await press(dialog.getByRole('button', { name: common.actions.close }))
  await expectFocus(invite)

  // A dialog whose field has the focus from its start gives it back as well.
  const red = page.getByRole('button', { name: shell.emergencyQuick.action })
  await press(red)
  // The same locator as for the invitation: that dialog is closed, so it now finds the one just
  // opened.
  await expectFocus(dialog.getByRole('textbox'))
  await press(dialog.getByRole('button', { name: common.actions.close }))
  await expectFocus(red)
})

test('the keyboard goes from the form of a register to the new record, or back to its button', async () => {
  const page = await visit('/clients')
  await signIn(page, 'owner')
  const add = page.getByRole('button', { name: registers.clients.add })
  await press(add)
  await expectFocus(page.locator('[name=name]'))
  await press(page.getByRole('button', { name: common.cancel }))
  await expectFocus(add)

  await press(add)
  // Typed without naming a field, so the text arrives only if the form has put the focus into its
  // name field by itself.
  await page.keyboard.type('Berth Works')
  await page.keyboard.press('Enter')
  const entry = page.getByRole('button', { name: 'Berth Works' })
  await expectFocus(entry)
  await page.keyboard.press('Enter')
  const edit = page.getByRole('group', { name: 'Berth Works' }).getByRole('button', { name: common.edit })
  await press(edit)
  // Enter goes to whatever has the focus once the form is open. With nothing changed, it must
  // still lead back to the edit button.
  await page.keyboard.press('Enter')
  await expectFocus(edit)

  // A register that is a table has no entries to open.
  await openFromMenu(page, shell.items.chemicals)
  await press(page.getByRole('button', { name: registers.chemicals.add }))
  await page.keyboard.type('Berth paint')
  await page.keyboard.press('Enter')
  await expectFocus(page.getByRole('rowheader', { name: 'Berth paint' }))
})

test('what is removed leaves the keyboard at the next line, and what is saved says so', async () => {
  const page = await visit('/permits')
  await signIn(page, 'owner')
  await expectFocus(page.getByRole('main', { name: permits.title }))
  await press(page.locator('summary', { hasText: permits.rules.title }))
  const pairs = page.getByRole('listitem').filter({ hasText: ' + ' })
  // Read before the removal, because places shift: the second pair becomes the first, and its text
  // proves that the right one went and the next one has the focus.
  const second = await pairs.nth(1).innerText()
  await press(pairs.first().getByRole('button', { name: permits.rules.remove }))
  await expectFocus(pairs.first())
  expect(await pairs.first().innerText()).toBe(second)

  // The button is there only while something is changed.
  await page.getByText(permits.rules.patrolOn, { exact: true }).click()
  const saves = page.getByRole('button', { name: common.save, exact: true })
  const said = page.getByRole('status').filter({ hasText: common.saved })
  // A press does nothing while the removal is still being read again.
  await expect
    .poll(async () => {
      // evaluateAll does not wait, and hands over an empty list while the button is absent; then
      // button is undefined and this round does nothing. The poll repeats the press until the page
      // says that it has saved.
      await saves.evaluateAll(([button]: HTMLElement[]) => {
        button?.focus()
        button?.click()
      })
      return said.count()
    })
    .toBe(1)
  // The save button goes away with the change that it saved, so the focus has to move to the
  // message. In the form below, the button stays and keeps it.
  await expectFocus(said)

  await openFromMenu(page, shell.items.privacyGovernance)
  const name = page.getByLabel(privacy.dpo.field.dpoName)
  await name.fill('Mona')
  const save = page.getByRole('group', { name: privacy.dpo.title }).getByRole('button', { name: common.save })
  await press(save)
  await said.waitFor()
  await expectFocus(save)
  await name.fill('Mona Adel')
  // The next change takes the message away, so that it does not seem to speak of what is not saved
  // yet.
  await said.waitFor({ state: 'detached' })

  // Nothing is heard of a cell that has nothing left to press.
  await openFromMenu(page, shell.items.privacy)
  const open = page.getByRole('row').filter({ has: page.getByRole('button') })
  // A handle and not a locator: once its request is completed, the row has no button and drops out
  // of open, and first() would then mean another row. The handle stays with this very cell.
  const request = await open.first().getByRole('rowheader').elementHandle()
  await press(open.first().getByRole('button', { name: requests.completeAction }))
  await expect.poll(() => request!.evaluate((cell) => cell === document.activeElement)).toBe(true)
})

test('a line that is moved takes the keyboard and the window with it', async () => {
  const page = await visit('/assets/templates/new')
  await signIn(page, 'owner')
  const add = page.getByRole('button', { name: assetPages.templates.addItem })
  // The template starts with one line, so four more make five, and the typing goes to the last.
  for (let count = 0; count < 4; count++) await press(add)
  await page.keyboard.type('Brake')
  const up = page.getByRole('button', { name: assetPages.templates.moveUp })
  await press(up.last())
  // Pressed without a new focus, so it works only if the button kept it while its line moved.
  // Brake goes from place 4 to 3 with the first press and to 2 with this one.
  await page.keyboard.press('Enter')
  await expectFocus(up.nth(2))
  const names = page.locator('input[name^="name-"]')
  expect(
    await names.evaluateAll((fields) => fields.map((field) => (field as HTMLInputElement).value)),
  ).toEqual(['', '', 'Brake', '', ''])
  const { y } = (await up.nth(2).boundingBox())!
  // boundingBox counts from the window's edge, so a top between 0 and the window's height means
  // that the page has scrolled along with the line.
  expect(y).toBeGreaterThan(0)
  expect(y).toBeLessThan(DESK.height)
})

test('an arrow key gives nobody a role on its way to another', async () => {
  const page = await visit('/people')
  await signIn(page, 'owner')
  const role = page.getByLabel(`${people.columns.role}: Helen Carter`)
  const given: unknown[] = []
  // Notes what is sent and lets it go on to the backend, so the page gets a real answer.
  await page.route('**/rpc/*user_role', (route) => {
    given.push(route.request().postDataJSON())
    return route.continue()
  })
  await role.focus()
  // Three steps down and one up would send up to four roles if each change counted. Nothing may
  // leave until Enter, and then a single request with the last choice.
  for (const key of ['ArrowDown', 'ArrowDown', 'ArrowUp', 'ArrowDown']) await role.press(key)
  expect(given).toEqual([])
  await role.press('Enter')
  await expect.poll(() => given).toEqual([expect.objectContaining({ p_role_key: 'viewer' })])
})
