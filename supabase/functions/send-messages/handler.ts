import { answer } from '../shared/answer.ts'
import { callForProject } from '../shared/backend.ts'
import { type Mail, sendMail } from '../shared/mail.ts'
import { type Handler, need, type Settings } from '../shared/settings.ts'
import { readTimeAttendance, readTimePeople } from '../shared/timeLink.ts'

interface Message {
  id: string
  channel: string
  message: unknown
  /** When it was written, and in which organisation. */
  origin: string
}

interface TimeReading {
  organization: string
  mode: 'workers' | 'attendance'
}

type Sender = (message: never, settings: Settings, origin: string) => Promise<void>

/** The application opens a link only for members of its organisation. */
function linkTo(page: string, organization: string, settings: Settings) {
  const link = new URL(need(settings, 'SITE_URL') + page)
  link.searchParams.set('organization', organization)
  return link.href
}

/** Each throws when its message was not taken; it is then tried again later. */
const SENDERS: Record<string, Sender> = {
  MAIL: async ({ page, text, ...mail }: Mail & { page: string | null }, settings, origin) => {
    const link = page && linkTo(page, mail.organization, settings)
    await sendMail({ ...mail, text: [text, link, origin].filter(Boolean).join('\n\n') }, settings)
  },
  TIME_LINK: ({ organization, mode }: TimeReading, settings) =>
    (mode === 'workers' ? readTimePeople : readTimeAttendance)(settings, organization),
}

/** Sends what the database has left to be sent. Anyone may call this: nothing is sent before its time, or told. */
export const handler: Handler = (request, settings) =>
  answer(request, async () => {
    let messages: Message[]
    do {
      messages = await callForProject<Message[]>(settings, 'take_norva_site_safety_messages', {})
      await Promise.all(messages.map((message) => send(message, settings)))
    } while (messages.length > 0)
    return null
  })

async function send({ id, channel, message, origin }: Message, settings: Settings): Promise<void> {
  let error: string | null = null
  try {
    await SENDERS[channel]!(message as never, settings, origin)
  } catch (reason) {
    error = (reason as Error).message
    if (channel === 'MAIL') console.error(error)
  }
  await callForProject(settings, 'settle_norva_site_safety_message', { p_id: id, p_error: error })
}
