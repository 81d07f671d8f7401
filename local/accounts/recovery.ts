import { createHash, randomBytes } from 'node:crypto'
import { hostname, networkInterfaces } from 'node:os'
import { setTimeout as wait } from 'node:timers/promises'
import config from '../../supabase/config.toml?raw'
import template from '../../supabase/templates/recovery.html?raw'
import type { Local } from '../http.ts'
import { sendMail } from '../mails.ts'
import type { Asked } from './asked.ts'
import { refusal } from './refusal.ts'
import { openSession } from './sessions.ts'
import { Tries } from './tries.ts'

const [, SUBJECT = ''] = /^\[auth\.email\.template\.recovery\]\nsubject = "(.*)"/m.exec(config) ?? []

/** The mail that a hosted project sends, without its looks. */
const writeMail = (address: string, token: string) =>
  template
    .replace(/<[^>]+>/g, '')
    .replace(/^ +/gm, '')
    .replaceAll('{{ .RedirectTo }}', () => address)
    .replaceAll('{{ .TokenHash }}', token)

/** The records keep only what a link can be compared with. */
const hashed = (token: string) => createHash('sha256').update(token).digest('base64url')

const HOUR = 3_600_000
const forOneAddress = new Tries(5, HOUR)
const fromOneAddress = new Tries(100, HOUR)

/** Mails a link to the account's owner. Nobody else learns whether there is one, not even from the time it takes. */
export async function requestReset({ local, address, text, query }: Asked): Promise<void> {
  forOneAddress.take(text('email').toLowerCase())
  fromOneAddress.take(address)
  await Promise.all([mailLink(local, text('email'), query.get('redirect_to')), wait(200)])
}

async function mailLink(local: Local, email: string, redirect: string | null): Promise<void> {
  const token = randomBytes(32).toString('base64url')
  const { rows } = await local.database.postgres.query<{ email: string }>(
    `update auth.users set recovery_token = $2, recovery_sent_at = now() where lower(email) = lower($1) returning email`,
    [email, hashed(token)],
  )
  if (!rows[0]) return
  await sendMail(local, {
    to: rows[0].email,
    subject: SUBJECT,
    text: writeMail(ownAddress(local, redirect).href, token),
  })
}

/** Opens a session for whoever holds the link, once. */
export const redeemReset = (local: Local, token: string) =>
  local.database.asHost(async (transaction) => {
    const { rows } = await transaction.query<{ id: string }>(
      `update auth.users set recovery_token = ''
       where recovery_token = $1 and recovery_sent_at > now() - interval '1 hour' returning id`,
      [hashed(token)],
    )
    if (!rows[0]) throw refusal(403, 'otp_expired', 'Email link is invalid or has expired')
    return openSession(local, transaction, rows[0].id)
  })

/** A link may only lead to ourselves, under any name that this machine answers to. */
function ownAddress({ origin }: Local, asked: string | null): URL {
  const home = new URL(origin)
  const wanted = URL.canParse(asked ?? '') ? new URL(asked!) : home
  const addresses = Object.values(networkInterfaces()).flatMap(
    (all) => all?.map(({ address }) => address) ?? [],
  )
  const names = [home.hostname, 'localhost', hostname(), ...addresses]
  return wanted.protocol === home.protocol && wanted.port === home.port && names.includes(wanted.hostname)
    ? wanted
    : home
}
