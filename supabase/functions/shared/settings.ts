const NAMES = [
  // The project's address and its service key. A hosted project gives both by itself.
  'SUPABASE_URL',
  'SUPABASE_SERVICE_ROLE_KEY',
  // The address where people open the application.
  'SITE_URL',
  // The address that takes mails, as JSON `{from, to, subject, text}`, and its key, sent as bearer token.
  'MAIL_URL',
  'MAIL_KEY',
  // The sender that people see, such as "NORVA Site Safety <no-reply@your.domain>".
  'MAIL_FROM',
] as const

/** What serverless functions need to know, under the names that it has where they are hosted. */
export type Settings = Record<(typeof NAMES)[number], string> & {
  /** Takes the requests to AI providers in their place, as `/anthropic/v1/messages`: a gateway of one's own. */
  AI_GATEWAY_URL?: string
}

export function readSettings(environment: Partial<Settings>): Settings {
  const missing = NAMES.filter((name) => !environment[name])
  if (missing.length > 0) throw new Error(`These settings are missing: ${missing.join(', ')}`)
  return environment as Settings
}

/** A serverless function. Its `handler.ts` offers it as `handler`. */
export type Handler = (request: Request, settings: Settings) => Promise<Response>
