/** What serverless functions need to know, under the names that these settings have where they are hosted. */
export interface Settings {
  /** The project's address and its service key. A hosted project gives both by itself. */
  SUPABASE_URL: string
  SUPABASE_SERVICE_ROLE_KEY: string
  /** The address where people open the application. */
  SITE_URL: string
  /** Takes `{from, to, subject, text}` as JSON, with the key as bearer token. */
  MAIL_URL: string
  MAIL_KEY: string
  /** The sender that people see, such as "NORVA Site Safety <no-reply@your.domain>". */
  MAIL_FROM: string
}

/** A serverless function. Its `handler.ts` offers it as `handler`. */
export type Handler = (request: Request, settings: Settings) => Promise<Response>
