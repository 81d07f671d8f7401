import type { SupabaseClient } from '@supabase/supabase-js'
import { expect } from 'vitest'
import { portalService } from '@/core/portalService'
import { EMAILS, PASSWORD } from './accounts.ts'
import { PROJECT, test } from './demonstration.ts'
import { deviceOf } from './signedInDevice.ts'

test('everyone of the demonstration can sign in', async ({ server }) => {
  for (const email of Object.values(EMAILS)) {
    const { error } = await server.device().auth.signInWithPassword({ email, password: PASSWORD })
    expect(error, email).toBeNull()
  }
})

test('members see their own organisation and its people', async ({ as }) => {
  expect(await as('viewer').read('name from organizations')).toEqual([{ name: 'Nile Gate Construction' }])
  expect(await as('neighbour').read('email from users order by created_at')).toEqual([
    { email: 'owner@neighbour.example' },
    { email: 'employee@neighbour.example' },
  ])
})

test("only a contractor's account is told that it belongs to the portal, and whoever was deactivated that they were", async ({
  as,
  database,
  signIn,
}) => {
  const whoami = (position: 'portal' | 'viewer' | 'unknown') =>
    as(position).call('whoami_norva_site_safety_portal')
  expect(await whoami('portal')).toEqual({
    organizationId: expect.any(String),
    organizationName: 'Nile Gate Construction',
    fullName: 'يوسف حداد',
    contractorId: expect.any(String),
  })
  expect(await whoami('viewer')).toBeNull()
  expect(await whoami('unknown')).toBeNull()
  await database.postgres.exec(`
    update contractor_users set status = 'disabled';
    update users set status = 'suspended' where email = 'viewer@demo.example'`)
  for (const position of ['portal', 'viewer'] as const) {
    await signIn(position)
    expect(await portalService.whoami()).toMatchObject({
      message: 'YOUR ACCOUNT HAS BEEN DEACTIVATED',
      code: 'DEACTIVATED',
    })
  }
})

test("a member's picture comes from their own folder and the project's own address", async ({
  as,
  database,
}) => {
  const { rows } = await database.postgres.query<{ email: string; id: string }>('select email, id from users')
  const folderOf = (email: string) =>
    `/storage/v1/object/public/user-avatars/users/${rows.find((row) => row.email === email)!.id}`
  const [own, other] = [folderOf(EMAILS.viewer), folderOf(EMAILS.owner)]
  const set = 'set_norva_site_safety_user_avatar'

  await as('viewer').call(set, { p_avatar_url: `https://safety.example${own}/avatar-1.png` })
  expect(await as('owner').read('avatar_url from users where avatar_url is not null')).toEqual([
    { avatar_url: `${PROJECT}${own}/avatar-1.png` },
  ])
  for (const address of [
    `${PROJECT}${other}/avatar-1.png`,
    `${PROJECT}${own}/../1/avatar-1.png`,
    `${PROJECT}${own}/`,
    `https://elsewhere.example/spy.png?${own}/avatar-1.png?`,
    null,
  ]) {
    expect(await as('viewer').refusal(set, { p_avatar_url: address })).toBe('FILE PATH IS NOT IN YOUR FOLDER')
  }
})

test('a new organisation begins with an owner who joins by invitation', async ({ server, database }) => {
  const { rows } = await database.postgres.query<{ code: string }>(
    `select private.create_organization('Red Sea Ports', 'RSP', 'Dina Fahmy', 'Dina@ports.example') as code`,
  )
  const account = { email: 'dina@ports.example', newPassword: 'a password of mine' }
  const device = server.device()
  await device.functions.invoke('redeem-site-safety-invitation', {
    body: { ...account, verificationCode: rows[0]!.code },
  })
  await device.auth.signInWithPassword({ email: account.email, password: account.newPassword })
  const { data } = await device
    .from('organizations')
    .select('name, organization_settings(country_code), users(is_owner)')
  expect(data).toEqual([
    { name: 'Red Sea Ports', organization_settings: { country_code: 'EG' }, users: [{ is_owner: true }] },
  ])
})

const whoIs = (device: SupabaseClient) =>
  Promise.all([device.from('users').select('id'), device.rpc('whoami_norva_site_safety_portal')])

test.for(['viewer', 'portal'] as const)(
  'the token of a %s reads and writes nothing once they signed out or chose a new password',
  async (person, { server }) => {
    for (const end of [
      (device: SupabaseClient) => device.auth.signOut({ scope: 'global' }),
      (device: SupabaseClient) => device.auth.updateUser({ password: 'a new password' }),
    ]) {
      const device = await deviceOf(server, person)
      const other = await deviceOf(server, person)
      const { data } = await other.auth.getSession()
      const thief = server.device(data.session!.access_token)
      expect((await whoIs(thief)).some(({ data: found }) => found && JSON.stringify(found) !== '[]')).toBe(
        true,
      )
      expect((await end(device)).error).toBeNull()
      expect((await whoIs(thief)).map(({ data: found }) => found)).toEqual([[], null])
    }
  },
)
