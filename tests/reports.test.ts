/*
 * Downloads the Excel file of each register in the report centre and compares it with the card it
 * came from. The number of rows must equal the number on the card, the headings must be known
 * Arabic texts, and no cell may hold a raw code or a missing value.
 */
import { readFile } from 'node:fs/promises'
import { readXlsx } from 'hucre/xlsx'
import { expect, test } from 'vitest'
import { expectUsable, signIn, TEXTS, visit } from './visitor'

/** What people never wrote: codes, keys of texts, and what is missing. */
const MACHINES_WORD =
  /^([A-Z]+(_[A-Z]+)+|\w+[:.]\w+\.[\w.]+|.*\b(undefined|null|true|false|NaN|Invalid Date)\b.*)$/

test('every register leaves the report centre with as many rows as it counts, in the reader’s language', async () => {
  const { reports } = TEXTS.ar
  const page = await visit('/reports', { language: 'ar', acceptDownloads: true })
  await signIn(page, 'owner')
  const cards = page.locator('section section')
  // Waits for the first card and then for the last "…" to go. `registers.all()` does not wait by
  // itself, so the cards must be complete before they are listed.
  const readAll = async () => {
    await cards.first().waitFor()
    await expect.poll(() => page.getByText('…', { exact: true }).count()).toBe(0)
  }
  await readAll()
  await expectUsable(page)

  const registers = cards.filter({ has: page.getByRole('button', { name: 'Excel' }) })
  for (const [place, card] of (await registers.all()).entries()) {
    // After ten files a browser that nobody sits at lets a page save no more.
    if (place % 8 === 7) await page.reload().then(readAll)
    const counted = await card.locator('strong').first().textContent()
    // The download is awaited before the click is made, so a fast one cannot slip by.
    const [download] = await Promise.all([
      page.waitForEvent('download'),
      card.getByRole('button', { name: 'Excel' }).click(),
    ])
    const { sheets } = await readXlsx(await readFile(await download.path()))
    // Four rows precede the column headings, so the fifth is taken as `columns` and the rest are
    // data.
    const [, , , , columns, ...rows] = sheets[0]!.rows
    expect(String(rows.length)).toBe(counted)
    expect(columns!.filter((column) => !Object.values(reports.col).includes(String(column)))).toEqual([])
    // An empty cell becomes '' and passes; a cell such as UNDER_REVIEW or the boolean true is
    // caught.
    expect(rows.flat().filter((cell) => MACHINES_WORD.test(String(cell ?? '')))).toEqual([])
  }
})
