import { callForProject } from './backend.ts'
import { need, type Settings } from './settings.ts'

export interface Mail {
  /** Whose mail it is: each organisation decides whether addresses may leave. */
  organization: string
  to: string
  subject: string
  text: string
}

/** The organisation's own policy keeps mails from leaving. */
export class MailsNotAllowed extends Error {
  constructor() {
    super('The organisation does not allow mails.')
  }
}

/** Hands a mail over for delivery; throws when it is not taken. */
export async function sendMail({ organization, ...mail }: Mail, settings: Settings): Promise<void> {
  const mayLeave = await callForProject<boolean>(settings, 'ask_norva_site_safety_transfer', {
    p_organization_id: organization,
    p_destination: 'EMAIL:PROVIDER',
    p_category: 'CONTACT',
  })
  if (!mayLeave) throw new MailsNotAllowed()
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
