/*
 * Follows one person from invitation to dismissal, with the owner at a desk and the invited person
 * on an Arabic phone. The owner's page is reloaded to see what happened on the phone, and a third
 * visit tries the password once the account is switched off.
 */
import { expect, test } from 'vitest'
import { openInvitedAccount } from './openInvitedAccount'
import { DESK, drawOn, expectUsable, PHONE, signIn, TEXTS, visit } from './visitor'

/**
 * An Arabic password with spaces, which has to work both when it is set and when it is used to
 * sign in.
 */
const PASSWORD = 'كلمة مرور طويلة'

test('somebody is invited, signs once, works, and is shut out at once', async () => {
  const { people, common } = TEXTS.en
  const owner = await visit('/people', { viewport: DESK, theme: 'light' })
  await signIn(owner, 'owner')
  await owner.getByRole('button', { name: people.invite.action }).click()
  await owner.locator('[name=fullName]').fill('هدى سمير')
  await owner.locator('[name=email]').fill('hoda@delta.example')
  await owner.locator('[name=jobFunction]').selectOption('CONTRACTOR_SAFETY_OFFICER')
  await owner.locator('[name=contractor]').selectOption({ index: 1 })
  await expectUsable(owner)
  await owner.getByRole('button', { name: people.invite.submit }).click()
  await owner.getByText(people.invite.sentTitle).waitFor()
  // More than one button may carry this name, and the last is taken.
  await owner.getByRole('button', { name: common.actions.close }).last().click()

  const hoda = await openInvitedAccount('hoda@delta.example', PASSWORD, { viewport: PHONE })
  const gate = hoda.getByRole('dialog', { name: TEXTS.ar.people.identity.gateTitle })
  await expectUsable(hoda)
  // The dialog stays in the way until there is a drawing, a ticked box and a saved signature, so
  // its disappearance shows that all of it was taken.
  await drawOn(gate.getByRole('img'))
  await gate.getByRole('checkbox').check()
  await gate.getByRole('button', { name: TEXTS.ar.people.identity.saveSignature }).click()
  await gate.waitFor({ state: 'detached' })
  await expectUsable(hoda)

  await owner.reload()
  const row = owner.getByRole('row').filter({ hasText: 'هدى سمير' })
  await row.getByText('Version 1').waitFor()
  await row.getByRole('button', { name: people.deactivate.action }).click()
  await owner.locator('[name=deactivationReason]').fill('The contract has ended')
  await owner.getByRole('dialog').getByRole('button', { name: people.deactivate.action }).click()
  // The phone holds the one open session, so exactly one is reported as ended.
  await owner.getByText('Sessions ended: 1.').waitFor()
  const again = await visit('/login')
  await signIn(again, 'hoda@delta.example', PASSWORD)
  // The message is awaited first; the address alone would prove nothing, as it is /login before
  // any answer too.
  await again.getByRole('alertdialog').waitFor()
  expect(again.url()).toContain('/login')
})
