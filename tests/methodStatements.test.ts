/*
 * Drives one method statement through the browser from a draft to an approved version and then to
 * a self-approved second version. The engineer's page and the approver's page are separate visits,
 * and they share the document's address, taken from the engineer's page once it was sent for
 * approval. Each change made on one page is looked for on the other after a fresh load, and the
 * exported Word file is opened to see that steps and approver reached the paper.
 */
import { readFile } from 'node:fs/promises'
import { strFromU8, unzipSync } from 'fflate'
import { expect, test } from 'vitest'
import { expectUsable, PHONE, signIn, TEXTS, visit } from './visitor'

const { en, ar } = TEXTS
const TITLE = 'Replace the fender at berth 2'
const STEPS = [
  'Close the berth and tell the harbour',
  'Bring the crane and set it up',
  'Hang the fender in the slings',
  'Undo the bolts, working from the boat',
  'Lift the old fender out by the crane',
  'Clean the bolts with solvent',
  'Set the new fender and tighten it',
  'Open the berth again',
]

test('an engineer plans a job in eight steps, and a second person approves what they read', async () => {
  const engineer = await visit('/method-statements', { acceptDownloads: true })
  await signIn(engineer, 'employee')
  const press = (name: string) => engineer.getByRole('button', { name, exact: true }).click()
  await press(en.methodStatements.newAction)
  await engineer.locator('[name=msTitle]').fill(TITLE)
  await press(en.methodStatements.createAction)

  // The form opens with its first step in place, so adding starts at place 1; the field names
  // count from 0, up to step7-description.
  for (const [place, description] of STEPS.entries()) {
    if (place > 0) await press(en.methodStatements.addStepAction)
    await engineer.locator(`[name=step${place}-description]`).fill(description)
  }
  // The solvent in the sixth step is recognised, the lift in the fifth is said.
  await engineer.getByRole('button', { name: STEPS[5] }).click()
  await press('+ Chemicals')
  await engineer.getByRole('button', { name: STEPS[4] }).click()
  await engineer.getByRole('checkbox', { name: en.policies.activity.LIFTING }).check()
  await expectUsable(engineer)

  // Nothing has been saved yet: what is sent for approval is what the page shows.
  await engineer.reload()
  await press(en.governance.approval.submit)
  await engineer
    .getByLabel(en.governance.approval.approver)
    .selectOption({ label: 'Helen Carter · Reviewer' })
  await press(en.governance.approval.send)
  await engineer.getByText('Awaiting final approval from Helen Carter').waitFor()

  // The approver reads on an Arabic phone, yet the steps are awaited in the English in which they
  // were typed.
  const approver = await visit(new URL(engineer.url()).pathname, { viewport: PHONE, language: 'ar' })
  await signIn(approver, 'reviewer')
  await approver.getByText(STEPS[7]!).waitFor()
  expect(
    await approver
      .getByRole('main')
      .getByRole('listitem')
      .filter({ hasText: /^[1-8]\./ })
      .count(),
  ).toBe(8)
  await expectUsable(approver)
  await approver.getByRole('button', { name: ar.governance.approval.approve }).click()
  await approver.getByText(ar.governance.approval.level.FINAL).first().waitFor()

  await engineer.reload()
  // Listening starts before the press, since a download that begins earlier than the listener
  // would be missed.
  const [download] = await Promise.all([
    engineer.waitForEvent('download'),
    press(en.methodStatements.form.exportWord),
  ])
  expect(download.suggestedFilename()).toBe(`${TITLE} (v1).docx`)
  // A docx file is a zip archive whose text stands in word/document.xml. Each sentence must be
  // found there unbroken, so a step split over several pieces of markup would fail.
  const paper = strFromU8(unzipSync(await readFile(await download.path()))['word/document.xml']!)
  for (const said of [...STEPS, 'Helen Carter']) expect(paper).toContain(said)

  await press(en.methodStatements.reviseAction)
  await engineer.getByLabel(en.methodStatements.reasonLabel).fill('The boat is too small')
  await press(en.common.submitAction)
  await engineer.getByText('Version 2').waitFor()
  await press(en.governance.approval.selfApprove)
  await engineer.getByText(en.governance.approval.level.SELF).first().waitFor()
})
