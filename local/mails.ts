import { randomUUID } from 'node:crypto'
import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { type Endpoint, type Local, json } from './http.ts'

export interface Mail {
  to: string
  subject: string
  text: string
}

/** No mail leaves this machine: each becomes a file, and what its reader needs of it is printed. */
export async function sendMail(
  { folder }: Pick<Local, 'folder'>,
  { to, subject, text }: Mail,
): Promise<void> {
  const mails = join(folder, 'mails')
  await mkdir(mails, { recursive: true })
  const name = `${new Date().toISOString().replaceAll(':', '.')}-${randomUUID().slice(0, 8)}.txt`
  await writeFile(join(mails, name), `To: ${to}\nSubject: ${subject}\n\n${text}`)
  const needed = new Set(text.match(/https?:\S+|\b\d{6,}\b/g))
  console.log(`Mail to ${to}: ${[...needed].join(' ')}`)
}

export const mails: Endpoint = async (request, _path, caller, local) => {
  if (caller.role !== 'service_role') return json({ message: 'Only our own functions may send mails' }, 403)
  await sendMail(local, (await request.json()) as Mail)
  return json({})
}
