import { expect } from 'vitest'
import { conversations } from '@/assistant/conversations'
import { peopleIdentityService } from '@/organisation/peopleIdentityService'
import { attachmentsRepository } from '@/organisation/attachmentsRepository'
import { governanceRepository } from '@/organisation/governanceRepository'
import { notificationService } from '@/shell/notifications/notificationService'
import { organizationService } from '@/organisation/organizationService'
import { hseRepository } from '@/hse/hseRepository'
import { test } from './demonstration.ts'

const PNG = new Blob([new Uint8Array(8)], { type: 'image/png' })

test('a record that is shared tells its reader, who sees its files, until it is taken back', async ({
  as,
  idOf,
  signIn,
  signaturesOf,
}) => {
  const { taskId } = await as('employee').call<{ taskId: string }>('create_norva_site_safety_task', {
    p_activity_key: 'EXCAVATION',
    p_title: 'Trench',
  })
  const organizationId = (await signaturesOf('employee')).split('/')[0]!
  const media = { organizationId, entity: 'MEDIA', entityId: crypto.randomUUID(), title: 'Gate' } as const
  await signIn('employee')
  const file = new File([PNG], 'Gate 5.png', { type: 'image/png' })
  expect(await attachmentsRepository.add({ ...media, file })).toMatchObject({ success: true })
  const [item] = (await attachmentsRepository.list('MEDIA', media.entityId)).data!
  expect(item).toMatchObject({ title: 'Gate', fileKind: 'PHOTO', removable: true })
  expect((await attachmentsRepository.openUrl(item!.path, item!.fileKind)).data).toMatch(/^http/)
  expect(await attachmentsRepository.remove(item!.id)).toMatchObject({ success: true })
  expect((await attachmentsRepository.list('MEDIA', media.entityId)).data).toEqual([])

  const viewer = await idOf('viewer')
  await governanceRepository.share('TASK', taskId, viewer, 'VIEW')
  expect((await governanceRepository.listShares('TASK', taskId)).data).toMatchObject([{ userId: viewer }])
  await signIn('viewer')
  const [notice] = (await notificationService.listRecent()).data!
  expect(notice).toMatchObject({ type: 'RECORD_SHARED', data: { subject: 'Trench' }, readAt: null })
  await notificationService.markRead(notice!.id)
  expect((await notificationService.listRecent()).data![0]!.readAt).not.toBeNull()

  await signIn('employee')
  await governanceRepository.unshare('TASK', taskId, viewer)
  expect((await governanceRepository.listShares('TASK', taskId)).data).toEqual([])
  await governanceRepository.deleteRecord('TASK', taskId, null)
  expect(await governanceRepository.listEvents('TASK', taskId)).toMatchObject({ success: false })
})

test('a person’s identity and the organisation’s logo come back as they were saved', async ({
  idOf,
  signIn,
  signaturesOf,
}) => {
  const organizationId = (await signaturesOf('viewer')).split('/')[0]!
  const viewer = await idOf('viewer')
  await signIn('viewer')
  const { version } = (await peopleIdentityService.getMyIdentity()).data!.signature ?? { version: 0 }
  await peopleIdentityService.registerSignature(organizationId, viewer, PNG)
  expect((await peopleIdentityService.getMyIdentity()).data).toMatchObject({
    signature: { version: version + 1 },
  })

  await signIn('owner')
  await peopleIdentityService.setJobFunction(viewer, 'CLIENT_REPRESENTATIVE')
  const logo = new File([PNG], 'logo.png', { type: 'image/png' })
  expect(await organizationService.uploadLogo(organizationId, logo)).toMatchObject({ success: true })
  expect((await organizationService.getCurrentOrganization()).data).toMatchObject({
    logoUrl: expect.stringContaining(organizationId),
  })
  await peopleIdentityService.setUserStatus(viewer, 'suspended', 'Left')
  const people = (await peopleIdentityService.listPeopleIdentity()).data!
  expect(people.find(({ userId }) => userId === viewer)).toMatchObject({
    jobFunction: 'CLIENT_REPRESENTATIVE',
    signatureStatus: 'SUSPENDED',
  })
})

const titles = async () => (await conversations.list()).data!.map(({ title }) => title)

test('a conversation with the assistant is a row of whoever had it, which nobody else reads, changes or deletes', async ({
  idOf,
  signIn,
  signaturesOf,
}) => {
  const organizationId = (await signaturesOf('viewer')).split('/')[0]!
  const own = async (person: 'workSupervisor' | 'viewer') => ({ id: await idOf(person), organizationId })
  const id = crypto.randomUUID()

  await signIn('workSupervisor')
  await conversations.save(id, 'Ladders', [], await own('workSupervisor'))
  await conversations.save(id, ' ', [{ id: 1, from: 'user', text: 'How high?' }], await own('workSupervisor'))
  await signIn('viewer')
  for (const [taken, owner] of [
    [id, 'viewer'],
    [crypto.randomUUID(), 'workSupervisor'],
  ] as const) {
    expect(await conversations.save(taken, 'Mine', [], await own(owner))).toMatchObject({ success: false })
  }
  await conversations.delete(id)
  expect(await titles()).toEqual([])
  await signIn('workSupervisor')
  expect([await titles(), await conversations.load(id)]).toMatchObject([['…'], [{ text: 'How high?' }]])
  await conversations.delete(id)
  expect(await titles()).toEqual([])
})

test('a link leads to its incident, however many have happened since', async ({ database, signIn }) => {
  const { rows } = await database.postgres.query<{ id: string }>(
    `with newer as (
       insert into safety_incidents (organization_id, reported_by, classification, description, occurred_at, occurred_local, status)
       select id, (select id from users where organization_id = organizations.id limit 1), 'NEAR_MISS', 'Slip', now(), now(), 'CLOSED'
       from organizations cross join generate_series(1, 300)
     )
     select id from safety_incidents where status = 'CLOSED' order by occurred_at limit 1`,
  )
  const old = rows[0]!.id
  const isListed = async (focused: string | null) =>
    (await hseRepository.listIncidents(focused)).data!.some(({ id }) => id === old)
  await signIn('viewer')
  expect([await isListed(null), await isListed(old), await isListed('7')]).toEqual([false, true, false])
})
