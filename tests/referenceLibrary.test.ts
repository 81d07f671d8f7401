/*
 * Follows references from upload to approval, with a failed upload and a walk through the
 * library's pages beside it. The first test passes one record between two sessions: the owner
 * creates and extracts it, a colleague submits it, and the owner approves it from the queue. The
 * second expects the record to exist even though its file was refused. The last checks layout and
 * accessibility on a phone in both languages.
 */
import { expect, test } from 'vitest'
import { expectUsable, PHONE, signIn, TEXTS, visit } from './visitor'

const POLICY = 'supabase/functions/extract-reference-source/reading/fromAnOfficeProgram.pdf'

test('a policy enters the library with its file, is read, submitted by a colleague and approved', async () => {
  const english = TEXTS.en.references
  const owner = await visit('/references', { theme: 'light' })
  await signIn(owner, 'owner')
  await owner.getByRole('button', { name: english.addAction }).click()
  await owner.locator('[name=title]').fill('Permit to dig')
  await owner.locator('[name=issuingOrganization]').fill('Nile Gate Construction')
  await owner.locator('input[type=file]').setInputFiles(POLICY)
  await owner.getByRole('button', { name: english.submitAction }).click()
  await owner.getByRole('button', { name: english.extractAction }).click()
  // This sentence comes out of the PDF, so seeing it means that extraction has finished before the
  // colleague opens the record.
  await owner.getByText('حزام الأمان عند العمل على ارتفاع 1.5 متر').waitFor()

  // The new record's address is known only from the owner's page; its path alone is enough, since
  // each visit supplies the same base address.
  const { pathname } = new URL(owner.url())
  const arabic = TEXTS.ar.references
  const colleague = await visit(pathname, { language: 'ar', viewport: PHONE, theme: 'light' })
  await signIn(colleague, 'viewer')
  await colleague.getByRole('button', { name: arabic.submitForReviewAction }).click()
  await colleague.getByText(arabic.status.UNDER_REVIEW, { exact: true }).waitFor()
  // `count()` does not wait, so the status must have changed first. Otherwise 0 could merely mean
  // that the page had not caught up.
  expect(await colleague.getByRole('button', { name: arabic.approveAction }).count()).toBe(0)

  await owner.goto('/references/review-queue')
  await owner.getByText('Permit to dig').click()
  await owner.getByRole('button', { name: english.approveAction }).click()
  await owner.getByRole('button', { name: english.markSupersededAction }).waitFor()
  // Going back must lead to the queue again, recognised by its subtitle, and not to some earlier
  // page.
  await owner.goBack()
  await owner.getByText(english.reviewQueueSubtitle).waitFor()
})

test('a reference whose file could not be stored opens all the same, and says why', async () => {
  const texts = TEXTS.en.references
  const page = await visit('/references/new')
  await signIn(page, 'owner')
  await page.locator('[name=title]').fill('Toolbox rules')
  await page.locator('[name=issuingOrganization]').fill('Nile Gate Construction')
  // The file exists only in memory. Its plain text type is what brings the file type message
  // below, while the record is still created.
  const file = { name: 'rules.txt', mimeType: 'text/plain', buffer: Buffer.from('Wear your helmet.') }
  await page.locator('input[type=file]').setInputFiles(file)
  await page.getByRole('button', { name: texts.submitAction }).click()
  await page.getByText(TEXTS.en.common.serverErrors.fileType).first().waitFor()
  await page.getByText(texts.sourceNotUploaded).waitFor()
  await page.getByRole('heading', { name: 'Toolbox rules' }).waitFor()
})

// `test.for` hands over each pair as one argument, hence the destructured array in the callback.
test.for([
  ['en', 'light'],
  ['ar', 'dark'],
] as const)('every page of the library can be read on a phone: %s, %s', async ([language, theme]) => {
  const texts = TEXTS[language].references
  const page = await visit('/references', { language, viewport: PHONE, theme })
  await signIn(page, 'owner')
  await page.locator('tbody tr button').first().click()
  await page.getByText(texts.auditTrailTitle).waitFor()
  await expectUsable(page)
  // Each path comes with a text that shows its content has arrived; without that wait the checks
  // could run on a page still loading.
  for (const [path, shown] of [
    ['/references', texts.tree.tab.FILES],
    ['/references/new', texts.submitAction],
    ['/references/review-queue', texts.reviewQueueTitle],
    ['/references/country-pack', texts.countryPack.sourcesTitle],
    ['/references/country-sources', 'Old client portal'],
  ] as const) {
    await page.goto(path)
    await page.getByText(shown).first().waitFor()
    // Waits until no status region holds a decorative element any more, so that the page is judged
    // in its settled state.
    await expect.poll(() => page.locator('[role=status] [aria-hidden]').count()).toBe(0)
    await expectUsable(page)
  }
  await page.goto('/references')
  await page.getByRole('tab', { name: texts.tree.tab.FILES }).click()
  await page.getByRole('button', { name: texts.tree.family.REFERENCES }).click()
  await expectUsable(page)
})
