import { need, type Settings } from './settings.ts'

export interface Mail {
  to: string
  subject: string
  text: string
}

/** Hands a mail over for delivery; throws when it is not taken. */
export async function sendMail(mail: Mail, settings: Settings): Promise<void> {
  const response = await fetch(need(settings, 'MAIL_URL'), {
    method: 'POST',
    headers: {
      authorization: `Bearer ${need(settings, 'MAIL_KEY')}`,
      'content-type': 'application/json',
    },
    body: JSON.stringify({ from: need(settings, 'MAIL_FROM'), ...mail }),
    signal: AbortSignal.timeout(10_000),
  })
  if (!response.ok) throw new Error(`The mail was not taken: ${response.status}`)
}
