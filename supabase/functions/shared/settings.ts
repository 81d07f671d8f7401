/** What serverless functions may need to know, under the names that it has where they are hosted. */
interface Known {
  /** The project's address. A hosted project gives it by itself, with its keys. */
  SUPABASE_URL: string
  /** The project's secret keys by name, as JSON. */
  SUPABASE_SECRET_KEYS: string
  /** The one secret key of older projects. */
  SUPABASE_SERVICE_ROLE_KEY: string
  /** The address where people open the application. */
  SITE_URL: string
  /** The address that takes mails, as JSON `{from, to, subject, text}`, and its key, sent as bearer token. */
  MAIL_URL: string
  MAIL_KEY: string
  /** The sender that people see, such as "NORVA Site Safety <no-reply@your.domain>". */
  MAIL_FROM: string
  /** Takes the requests to AI providers in their place, as `/anthropic/v1/messages`: a gateway of one's own. */
  AI_GATEWAY_URL: string
  /** Takes the webhooks in place of their addresses, as `/<host>/<path>`: a gateway of one's own. */
  WEBHOOK_GATEWAY_URL: string
  /** The NORVA Time of organisations that name no address of their own, such as https://<project>.supabase.co */
  NORVA_TIME_URL: string
}

export type Settings = Partial<Known>

export class MissingSetting extends Error {
  constructor(name: string) {
    super(`The setting ${name} is missing.`)
  }
}

/** A setting that whoever asks cannot do without. Functions that never ask for it work without it. */
export function need(settings: Settings, name: keyof Known): string {
  const value = settings[name]
  if (!value) throw new MissingSetting(name)
  return value
}

/** A serverless function. Its `handler.ts` offers it as `handler`. */
export type Handler = (request: Request, settings: Settings) => Promise<Response>
