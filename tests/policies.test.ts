/*
 * Takes one free-fall limit through both halves of its approval. The proposer's session ends with
 * the limit waiting; a second session under another account approves it. The register row must
 * then show the new governing value and its source.
 */
import { expect, test } from 'vitest'
import { expectUsable, signIn, TEXTS, visit } from './visitor'

const { document, documents, pending } = TEXTS.en.policies
const { panel } = TEXTS.en.limits
const FREE_FALL = 'Maximum free fall distance'

test('a limit found in a company document governs once somebody else has approved it', async () => {
  const proposer = await visit('/policies')
  await signIn(proposer, 'employee')
  await proposer
    .getByRole('listitem')
    .filter({ hasText: /Work at height procedure(?! of)/ })
    .getByRole('button', { name: documents.open })
    .click()
  const found = proposer.getByRole('listitem').filter({ hasText: FREE_FALL })
  await found.getByLabel(document.clauseRef).fill('3.3')
  await found.getByRole('button', { name: document.propose }).click()
  await found.getByText(pending.ownRule).waitFor()
  // The locator is evaluated afresh here, so a proposal that left a second list item with this
  // text would count 2.
  expect(await found.count()).toBe(1)
  await expectUsable(proposer)

  const approver = await visit('/policies')
  await signIn(approver, 'admin')
  const waiting = approver.getByRole('listitem').filter({ hasText: FREE_FALL })
  await waiting.getByRole('button', { name: pending.approve }).click()
  await waiting.waitFor({ state: 'detached' })
  const governed = approver.getByRole('row').filter({ hasText: FREE_FALL })
  await governed.getByText(panel.policyGoverns).waitFor()
  // The order matters: 1.829 m, then 1.2 m, then the document with the clause 3.3 typed by the
  // proposer.
  expect(await governed.textContent()).toMatch(/1\.829 m.*1\.2 m.*Work at height procedure §3\.3/)
  await expectUsable(approver)
})
