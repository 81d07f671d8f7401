import { lookup } from 'node:dns/promises'
import { Refusal } from './backend.ts'

const MOST_REDIRECTS = 5

/** How addresses begin that belong to this machine, or to a network that only its own members reach. */
const WITHIN_A_NETWORK = new RegExp(
  `^(${[
    '0|10|127',
    '100\\.(6[4-9]|[7-9]\\d|1[01]\\d|12[0-7])',
    '169\\.254',
    '172\\.(1[6-9]|2\\d|3[01])',
    '192\\.(168|0\\.0)',
    '198\\.1[89]',
    '22[4-9]|2[3-5]\\d',
  ].join('|')})\\.`,
)

/** Of the newer, longer addresses only these are anybody's, apart from two kinds that carry an older one inside. */
const ANYBODYS = /^(?!2002:|2001:0?:)[23][\da-f]{3}:/

const isPublic = (address: string) =>
  address.includes(':') ? ANYBODYS.test(address) : !WITHIN_A_NETWORK.test(address)

/** Tells to which addresses a name leads. */
type Resolve = (name: string) => Promise<{ address: string }[]>

const askNames: Resolve = (name) => lookup(name, { all: true })

async function requirePublic({ protocol, hostname, username }: URL, resolve: Resolve): Promise<void> {
  const isAsked = protocol === 'https:' && !username
  const found = isAsked ? await resolve(hostname.replace(/^\[|\]$/g, '')).catch(() => []) : []
  if (found.length === 0 || !found.every(({ address }) => isPublic(address))) {
    throw new Refusal('THE ADDRESS MUST BE A PUBLIC HTTPS ADDRESS')
  }
}

const SECRETS = /authorization|cookie|key|token/i

/**
 * Asks an address that somebody entered, and wherever it leads on to. Whoever enters one could otherwise have us ask our
 * own network what they cannot ask themselves. Addresses from the settings are the operator's own, and need none of this.
 */
export async function fetchOutside(
  address: string,
  request: RequestInit = {},
  resolve = askNames,
): Promise<Response> {
  let target = new URL(address)
  const headers = new Headers(request.headers)
  for (let redirects = 0; redirects <= MOST_REDIRECTS; redirects++) {
    await requirePublic(target, resolve)
    const response = await fetch(target, { ...request, headers, redirect: 'manual' })
    const next = response.headers.get('location')
    if (response.status < 300 || response.status > 399 || !next) return response
    await response.body?.cancel()
    const from = target.origin
    target = new URL(next, target)
    if (target.origin !== from) {
      for (const name of [...headers.keys()].filter((one) => SECRETS.test(one))) headers.delete(name)
    }
  }
  throw new Error('The address leads on and on.')
}
