/*
 * Turns an invitation mail into a signed-in page by filling in the acceptance form and then the
 * login form. The mail must already have been written, because it is read once, without waiting.
 */
import type { Page } from 'playwright-core'
import { readMail } from './mails'
import { signIn, TEXTS, visit } from './visitor'

type Device = NonNullable<Parameters<typeof visit>[1]>

/** Follows an invitation from the mail to the first page, in Arabic. */
export async function openInvitedAccount(email: string, password: string, device: Device): Promise<Page> {
  const { people } = TEXTS.ar
  // Eight digits standing alone are the code; without them the destructuring throws.
  const [code] = /\b\d{8}\b/.exec(await readMail(email))!
  const page = await visit('/accept-invitation', { ...device, language: 'ar' })
  await page.locator('[name=email]').fill(email)
  // The spaces around the code imitate careless pasting, which the form has to accept.
  await page.locator('[name=verificationCode]').fill(` ${code} `)
  await page.locator('[name=newPassword]').fill(password)
  await page.locator('[name=confirmNewPassword]').fill(password)
  await page.getByRole('button', { name: people.acceptInvitationAction }).click()
  await page.getByText(people.acceptInvitationSuccessMessage).waitFor()
  await page.getByRole('button', { name: people.goToLoginAction }).click()
  await signIn(page, email, password)
  return page
}
