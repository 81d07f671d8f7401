import { need, type Settings } from './settings.ts'

/** The headers with which our own functions ask the project, with rights that no person has. */
export function asProject(settings: Settings): Record<string, string> {
  const [secret] = settings.SUPABASE_SECRET_KEYS?.match(/sb_secret_[\w-]+/) ?? []
  if (secret) return { apikey: secret }
  const key = need(settings, 'SUPABASE_SERVICE_ROLE_KEY')
  // Keys of this older form are tokens, and count only as such.
  return { apikey: key, authorization: `Bearer ${key}` }
}
