import type { Settings } from '../../supabase/functions/shared/settings.ts'
import type { Local } from '../http.ts'

/** What a hosted function finds in its environment: what the project gives by itself, and what its owner set. */
export function settingsFor({ origin, serviceKey }: Local): Settings {
  const ourMails = { MAIL_URL: `${origin}/mails`, MAIL_KEY: serviceKey, MAIL_FROM: origin }
  return {
    SITE_URL: origin,
    ...process.env,
    // Only together: our key is for our own address.
    ...(!process.env.MAIL_URL && ourMails),
    SUPABASE_URL: origin,
    SUPABASE_SECRET_KEYS: JSON.stringify({ default: serviceKey }),
  }
}

const SECRET_NAME = /KEY|SECRET|TOKEN|PASSWORD/
const KEY_OR_TOKEN = /\b(sb_secret_[\w-]+|eyJ[\w-]+\.[\w-]+\.[\w-]+)/g

/** An error's text can carry what the function was working with, such as an address with a key in it. */
export function withoutSecrets(text: string, settings: Settings): string {
  const secrets = Object.entries(settings).filter(([name, value]) => SECRET_NAME.test(name) && value)
  return secrets.reduce((shown, [, secret]) => shown.replaceAll(secret, '…'), text.replace(KEY_OR_TOKEN, '…'))
}
