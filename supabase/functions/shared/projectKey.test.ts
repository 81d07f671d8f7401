import { expect, test } from 'vitest'
import { asProject } from './projectKey.ts'

const OLD = { SUPABASE_SERVICE_ROLE_KEY: 'eyJ.old.key' }

test('a project’s new key goes before its old one, which is a token and has to be shown as such', () => {
  expect(asProject({ ...OLD, SUPABASE_SECRET_KEYS: '{"default":"sb_secret_a-1"}' })).toEqual({
    apikey: 'sb_secret_a-1',
  })
  const old = { apikey: 'eyJ.old.key', authorization: 'Bearer eyJ.old.key' }
  expect(asProject(OLD)).toEqual(old)
  expect(asProject({ ...OLD, SUPABASE_SECRET_KEYS: '{}' })).toEqual(old)
  expect(() => asProject({})).toThrow('SUPABASE_SERVICE_ROLE_KEY')
})
