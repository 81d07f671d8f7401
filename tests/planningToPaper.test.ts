/*
 * Follows a task from its form to the governing rule and on to the printed report, then a
 * suggested requirement from the list to its acceptance. The report is judged by where its pages
 * carry ink, not by its words. Both tests go through the visible pages alone, so the way back to
 * the list and its search are covered too.
 */
import { readFile } from 'node:fs/promises'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { printedPages } from './printedPages'
import { DESK, expectUsable, signIn, TEXTS, visit } from './visitor'

const { tasks, taskResults, help } = TEXTS.en

/** Where a page of A4 ends for its text, and where the page's number stands, in points from the top. */
const TEXT_END = 800
const PAGE_NUMBER = 805

async function holdReport(page: Page) {
  // The wait for the download is set up together with the click, so a quick file is not missed.
  const [download] = await Promise.all([
    page.waitForEvent('download'),
    page.getByRole('button', { name: tasks.exportPdfAction }).click(),
  ])
  return {
    name: download.suggestedFilename(),
    pages: await printedPages(await readFile(await download.path())),
  }
}

test('a supervisor plans a job, sees what governs it and holds the report', async () => {
  const page = await visit('/tasks', { theme: 'light', acceptDownloads: true })
  await signIn(page, 'supervisor')
  await page.getByRole('button', { name: tasks.newTaskAction }).click()
  await page.getByRole('button', { name: help.activities.items.WORKING_AT_HEIGHT.name }).click()
  await page.getByLabel(tasks.titleLabel).fill('Roof edge / Gate 3')
  // The sentence has 41 characters with its space, so 400 of them make 16,400, meant to carry the
  // description over several pages.
  await page.getByLabel(tasks.descriptionLabel).fill('Replace the gutter along the north side. '.repeat(400))
  await page.getByLabel(tasks.workingHeightLabel).fill('4')
  await page.getByRole('button', { name: tasks.submitAction }).click()

  // The height of 4 m lies above the governing 1.5 m, hence the link; following it makes the
  // result the target of the address.
  await page.getByRole('link', { name: 'Fall protection required (governing height 1.5 m)' }).click()
  const result = page.locator(':target')
  expect(await result.textContent()).toContain(taskResults.verdict.TO_PROVIDE)
  // The top of the result must come to lie within the window, so the link has to scroll and not
  // just change the address.
  await expect.poll(async () => (await result.boundingBox())!.y).toBeLessThan(DESK.height)
  await page.getByText(/1\.5 m - Work at height procedure §3\.1 \(Law \/ standard: 1\.8288 m\)/).waitFor()
  await expectUsable(page)

  const { name, pages } = await holdReport(page)
  // Spaces and the slash are not kept in the file name: ' / ' between the words becomes a single
  // underscore.
  expect(name).toBe('Roof_edge_Gate_3.pdf')
  expect(pages.length).toBeGreaterThan(2)
  // Each page is a list with one entry for each point from the top, true where something is
  // printed. Points 800 to 804 must be empty on all pages, so text cannot run into the page
  // number.
  for (const lines of pages) expect(lines.slice(TEXT_END, PAGE_NUMBER)).not.toContain(true)
  // With more than two pages the second is not the last, so its text should reach the final 20
  // points, 780 to 799; a page broken off too early fails here.
  expect(pages[1]!.slice(TEXT_END - 20, TEXT_END)).toContain(true)
})

test('a requirement binds once a person has accepted it', async () => {
  const page = await visit('/tasks', { theme: 'light', acceptDownloads: true })
  await signIn(page, 'supervisor')
  // The search is typed in Arabic, while the row is found by its English wording.
  await page.getByLabel(tasks.searchLabel).fill('خندق')
  // By what it says once it is translated.
  await page.getByRole('row').filter({ hasText: 'Dig the trench for the fire water line at gate 3' }).click()
  await page.getByRole('button', { name: tasks.acceptAction }).click()
  await page.getByText(tasks.suggestionStatus.ACCEPTED, { exact: true }).waitFor()
  expect(await page.getByRole('button', { name: tasks.acceptAction }).count()).toBe(0)

  // A link within the page is a step, too.
  await page.locator('a[href^="#"]').first().click()
  await page.getByRole('button', { name: tasks.backToList }).click()
  await expect.poll(() => page.getByLabel(tasks.searchLabel).inputValue()).toBe('خندق')
})
