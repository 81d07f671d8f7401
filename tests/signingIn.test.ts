/*
 * Covers how people get into the application and out of it: where each account lands, the return
 * to a page asked for earlier, a refused password, signing out offline, and invitations with
 * password resets. Most tests work through the sign-in form in a fresh browser context. The last
 * one also calls the backend directly, to invite an account and to build the address that an
 * already used link leads to.
 */
import { createClient } from '@supabase/supabase-js'
import { expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { application } from './application'
import { connectAs } from './connectAs'
import { readMail } from './mails'
import { openInvitedAccount } from './openInvitedAccount'
import { choose, PHONE, signIn, TEXTS, visit } from './visitor'

test.each([
  ['owner', '/dashboard'],
  ['admin', '/dashboard'],
  ['employee', '/dashboard'],
  ['supervisor', '/dashboard'],
  ['reviewer', '/dashboard'],
  ['viewer', '/dashboard'],
  ['work.supervisor', '/permits'],
  ['portal', '/portal'],
])('%s lands on %s', async (person, path) => {
  const page = await visit('/')
  // The visit starts at the root, so the sign-in form has to be reached by its button first.
  await page.getByRole('main').getByRole('button', { name: TEXTS.en.auth.login.submitAction }).click()
  await signIn(page, person)
  await page.waitForURL(`**${path}`)
})

test('a visitor who had asked for a page reaches it after signing in, and stays through a reload', async () => {
  // The query is part of what must survive: the page has to come back with `focus=7` after signing
  // in and again after the reload.
  const page = await visit('/permits?focus=7', { language: 'ar' })
  await page.waitForURL('**/login')
  await signIn(page, 'supervisor')
  await page.waitForURL('**/permits?focus=7')
  await page.reload()
  await page.getByRole('heading', { name: TEXTS.ar.permits.title }).waitFor()
  expect(page.url()).toContain('/permits?focus=7')
})

test.each(['en', 'ar'] as const)('a wrong password is refused in words: %s', async (language) => {
  const page = await visit('/login', { language, viewport: PHONE })
  // The markup serves as a password that is certain to be wrong; the refusal must still be the
  // ordinary translated message.
  await signIn(page, 'owner', '<script>alert(1)</script>')
  const refusal = page.getByRole('alertdialog')
  await refusal.getByText(TEXTS[language].common.serverErrors.invalidCredentials).waitFor()
  // Enter alone must close the dialog, without a click on its button.
  await page.keyboard.press('Enter')
  await refusal.waitFor({ state: 'detached' })
})

test('signing out without a network asks first, and leaves nobody on the device', async () => {
  // This page loads nothing: one that does would cover the menu to say that it could not.
  const page = await visit('/help')
  await signIn(page, 'employee')
  await page.getByRole('heading', { name: TEXTS.en.help.title, exact: true }).waitFor()
  await page.context().setOffline(true)
  await choose(page, TEXTS.en.shell.signOutAction)
  await page.getByText(TEXTS.en.shell.signOutOffline).waitFor()
  await page.getByRole('button', { name: TEXTS.en.shell.signOutAction }).click()
  await page.waitForURL('**/login')
  // Back online, a session left on the device would open the dashboard. Being sent to the login
  // page shows that none remained.
  await page.context().setOffline(false)
  await page.goto('/dashboard')
  await page.waitForURL('**/login')
})

/** Where a link of the mail before has led whoever followed it: the backend had used it up, and opened a session. */
async function followOldLink(link: string) {
  const { auth } = createClient(application.address, 'sb_publishable_local', {
    realtime: { transport: WebSocket as never },
  })
  // Takes what stands between the first and second "=" as the token, which holds only while the
  // token is the link's first parameter.
  const { data } = await auth.verifyOtp({ type: 'recovery', token_hash: link.split('=')[1]! })
  const { access_token, refresh_token } = data.session!
  // The session travels in the fragment, after "#", so the page has to read it from there.
  return `/reset-password#${new URLSearchParams({ access_token, refresh_token, type: 'recovery' })}`
}

test('an invited person opens an account, and a mailed link changes the password of nobody else', async () => {
  const email = 'mona@demo.example'
  const owner = await connectAs('owner')
  const { error } = await owner.functions.invoke('invite-site-safety-user', {
    body: { email, fullName: 'منى عادل', roleKey: 'employee' },
  })
  expect(error).toBeNull()
  const mona = await openInvitedAccount(email, 'كلمة مرور طويلة', { viewport: PHONE })
  await mona.waitForURL('**/dashboard')

  // The same round runs twice for the same account: once by the address of a used link, once by
  // the link as mailed. Each sets its own password, so the second round also replaces the first
  // one's.
  for (const [newPassword, follow] of [
    ['a password by an old mail', followOldLink],
    ['a new password', async (link: string) => link],
  ] as const) {
    const page = await visit('/forgot-password')
    await page.locator('[name=email]').fill(` ${email} `)
    await page.getByRole('button', { name: TEXTS.en.auth.forgotPassword.submitAction }).click()
    await page.getByText(TEXTS.en.auth.forgotPassword.successMessage).waitFor()
    const [link] = /http\S+/.exec(await readMail(email))!
    // A mail filter opens it before its reader does.
    await (await visit(link)).locator('[name=newPassword]:enabled').waitFor()

    // The device is already signed in as the viewer when the link is opened. This is the case
    // where the new password could land on the wrong account.
    const shared = await visit('/login')
    await signIn(shared, 'viewer')
    await shared.waitForURL('**/dashboard')
    await shared.goto(await follow(link))
    await shared.locator('[name=newPassword]').fill(newPassword)
    await shared.locator('[name=confirmPassword]').fill(newPassword)
    await shared.getByRole('button', { name: TEXTS.en.auth.resetPassword.submitAction }).click()
    await shared.waitForURL('**/dashboard')
    // The name shows that the session now belongs to the invited person and no longer to the
    // viewer.
    await shared.getByText('منى عادل').first().waitFor()

    // The viewer has no password in this list, so `signIn` falls back to the common one, which
    // must still work. The invited person must get in with the new one.
    for (const [person, password] of [['viewer'], ['mona', newPassword]] as const) {
      const again = await visit('/login')
      await signIn(again, person, password)
      await again.waitForURL('**/dashboard')
    }
  }
})
