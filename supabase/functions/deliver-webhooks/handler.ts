/*
 * Works through the waiting webhook deliveries: takes a batch, posts its members side by side,
 * records each outcome, and goes on until a batch comes back empty. `deliver` turns a failed
 * request into an outcome, so one unreachable receiver does not stop the others, whereas an error
 * while recording is not caught here.
 */
import { answer } from '../shared/answer.ts'
import { callForProject } from '../shared/backend.ts'
import { fetchOutside } from '../shared/fetchOutside.ts'
import type { Handler, Settings } from '../shared/settings.ts'

interface Delivery {
  id: string
  url: string
  secret: string
  eventType: string
  /** What is signed and sent, letter by letter. */
  body: string
}

const PATIENCE = 10_000

/** Sends the events that the database has left to be sent. Anyone may call this: nothing is sent before its time, or told. */
export const handler: Handler = (request, settings) =>
  answer(request, async () => {
    let deliveries: Delivery[]
    do {
      deliveries = await callForProject(settings, 'take_norva_site_safety_webhook_deliveries', {})
      await Promise.all(deliveries.map((delivery) => deliver(delivery, settings)))
    } while (deliveries.length > 0)
    return null
  })

async function deliver(delivery: Delivery, settings: Settings): Promise<void> {
  // Any status that `send` returns, 500 included, is recorded with a null error.
  const outcome = await send(delivery, settings).then(
    (status) => ({ p_response_status: status, p_error: null }),
    (reason: Error) => ({ p_response_status: null, p_error: explain(reason) }),
  )
  await callForProject(settings, 'settle_norva_site_safety_webhook_delivery', {
    p_id: delivery.id,
    ...outcome,
  })
}

const explain = ({ name, message }: Error) =>
  name === 'TimeoutError' ? 'THE RECEIVER DID NOT ANSWER IN TIME' : message

async function send({ id, url, secret, eventType, body }: Delivery, settings: Settings): Promise<number> {
  // In seconds. The same string goes into the header and in front of the signed body, so a
  // receiver can rebuild the signed text.
  const timestamp = String(Math.floor(Date.now() / 1000))
  const gateway = settings.WEBHOOK_GATEWAY_URL
  const ask = gateway ? fetch : fetchOutside
  // A gateway's address replaces `https:/`, and the second slash stays as separator, so the
  // receiver's host follows the gateway's address as part of the path.
  const response = await ask(gateway ? url.replace('https:/', gateway) : url, {
    method: 'POST',
    // A gateway would be led into its own network.
    redirect: 'manual',
    headers: {
      'content-type': 'application/json',
      'x-norva-event': eventType,
      'x-norva-delivery': id,
      'x-norva-timestamp': timestamp,
      'x-norva-signature': `v1=${await sign(`${timestamp}.${body}`, secret)}`,
    },
    body,
    signal: AbortSignal.timeout(PATIENCE),
  })
  // Only the status is needed; an unread body could hold on to the connection.
  await response.body?.cancel()
  return response.status
}

async function sign(text: string, secret: string): Promise<string> {
  const encoder = new TextEncoder()
  const algorithm = { name: 'HMAC', hash: 'SHA-256' }
  const key = await crypto.subtle.importKey('raw', encoder.encode(secret), algorithm, false, ['sign'])
  const signature = await crypto.subtle.sign('HMAC', key, encoder.encode(text))
  // Padding keeps two digits for each byte, 10 becoming `0a`, so the signature has 64 digits.
  return Array.from(new Uint8Array(signature), (byte) => byte.toString(16).padStart(2, '0')).join('')
}
