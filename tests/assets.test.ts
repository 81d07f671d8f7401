/*
 * Checks in a browser how a printed QR label leads to its machine, and how the list of machines
 * keeps its place. The first test downloads the sheet of labels, turns it into pictures, cuts
 * these into eight places each and reads the codes, then opens one code's path on a phone in
 * Arabic. The second scrolls a filtered list, opens machines and goes back, once per screen size.
 * Both go through pages from `visit`, signed in before anything else.
 */
import { readFile } from 'node:fs/promises'
import readCode from 'qr/decode.js'
import { expect, test } from 'vitest'
import { type PagePicture, picturePages } from './printedPages'
import { expectUsable, PHONE, signIn, TEXTS, visit } from './visitor'

/** What the codes on a sheet of two by four labels say; a place without a label says nothing. */
function codesOn({ width, height, dots }: PagePicture) {
  const [wide, high] = [Math.floor(width / 2), Math.floor(height / 4)]
  return Array.from({ length: 8 }, (_, place) => {
    const [left, top] = [(place % 2) * wide, Math.floor(place / 2) * high]
    const lines = Array.from({ length: high }, (_row, line) => {
      // Four bytes make a dot, and rows follow each other. At 800 by 1600, place 5 has left 400
      // and top 800, so its first line starts at (800 * 800 + 400) * 4 = 2561600.
      const start = ((top + line) * width + left) * 4
      return dots.subarray(start, start + wide * 4)
    })
    // The edge of the label above may reach in.
    const middle = lines.slice(Math.floor(high / 4), Math.floor((high * 3) / 4))
    // Only a place whose middle half is light throughout counts as empty; `flat` then drops it.
    // Anything else must hold a readable code.
    if (middle.every((line) => line.every((value) => value > 200))) return []
    return [readCode({ width: wide, height: high, data: Buffer.concat(lines) })]
  }).flat()
}

test('whoever scans the printed label of a machine is told whether it may be used', async () => {
  const { assetPages, assets } = TEXTS.en
  const desk = await visit('/assets?status=BLOCKED', { acceptDownloads: true })
  await signIn(desk, 'admin')
  const row = desk.getByRole('row', { name: /Scissor lift/ })
  await row.waitFor()
  // Counted only after a row has arrived, since a list still loading would also give 0.
  expect(await desk.getByRole('row', { name: assets.status.AVAILABLE }).count()).toBe(0)
  await expectUsable(desk)
  await row.click()
  await desk.getByText(assetPages.detail.blockedNotice).waitFor()
  await expectUsable(desk)

  await desk.goto('/assets/qr')
  const tiles = desk.getByRole('button', { name: /^Download the QR code of/ })
  await tiles.first().waitFor()
  await expectUsable(desk)
  const count = await tiles.count()
  // The wait begins before the click, or a quick download could be missed.
  const [download] = await Promise.all([
    desk.waitForEvent('download'),
    desk
      .getByRole('button', { name: assetPages.registry.printLabels.replace('{{count}}', String(count)) })
      .click(),
  ])
  const sheets = await picturePages(await readFile(await download.path()), 2)
  const codes = sheets.flatMap(codesOn)
  // Two labels with the same code would make the set smaller than the number of tiles.
  expect(new Set(codes).size).toBe(count)

  const names = await tiles.evaluateAll((buttons) => buttons.map((button) => button.ariaLabel))
  // Relies on the labels being printed in the order of the tiles, so that one index fits both.
  const label = codes[names.findIndex((name) => name?.includes('Scissor lift'))]!
  const phone = await visit(new URL(label).pathname, { viewport: PHONE, language: 'ar' })
  await signIn(phone, 'viewer')
  await phone.getByText(TEXTS.ar.assetPages.detail.blockedNotice).waitFor()
  await phone.getByText('The valve opens, but the platform stays up.').waitFor()
  await expectUsable(phone)
})

test.each([
  ['a phone', PHONE],
  ['a desk', { width: 1400, height: 600 }],
])('whoever comes back from a machine on %s goes on where they were', async (_, viewport) => {
  const { shell } = TEXTS.en
  const page = await visit('/dashboard', { viewport })
  await signIn(page, 'viewer')
  const top = () => page.getByRole('main').evaluate((main) => main.scrollTop)
  const search = page.getByRole('main').getByRole('searchbox')
  const machines = page.getByRole('row').filter({ has: page.getByRole('button') })
  async function openFromMenu() {
    if (viewport === PHONE) await page.getByRole('button', { name: shell.toggleSidebar }).click()
    await page.getByRole('link', { name: shell.items.equipment, exact: true }).click()
    await machines.first().waitFor()
    await expect.poll(async () => [await top(), await search.inputValue()]).toEqual([0, ''])
  }
  await openFromMenu()
  // As in "CR-0002".
  await search.fill('000')
  // Counted from the end, so that the list has to scroll. The locators look the row up anew at
  // each use, also after going back.
  for (const machine of [machines.nth(-4), machines.nth(-3)]) {
    await machine.scrollIntoViewIfNeeded()
    // Pressed in the same moment: what still arrives moves it.
    const left = await machine.evaluate((row: HTMLElement) => {
      const { scrollTop } = row.closest('main')!
      row.click()
      return scrollTop
    })
    // From 0, coming back to the same place would prove nothing.
    expect(left).toBeGreaterThan(0)
    await page.waitForURL(/assets\/./)
    await expect.poll(top).toBe(0)
    await page.goBack()
    await expect.poll(top).toBe(left)
    expect(await search.inputValue()).toBe('000')
  }
  await machines.last().click()
  await page.waitForURL(/assets\/./)
  // Unlike going back, the menu has to start afresh: scrolled to the top, with the search emptied.
  await openFromMenu()
})
