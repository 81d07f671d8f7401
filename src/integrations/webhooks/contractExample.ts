/**
 * Builds a sample webhook request as text: header lines, an empty line, then `EVENT` as compact
 * JSON, the body that the signature line mentions.
 */
const EVENT = {
  apiVersion: 'v1',
  eventId: '…',
  type: 'PERMIT.SUSPENDED',
  occurredAt: '…',
  record: { type: 'PERMIT', id: '…' },
  fromStatus: 'ACTIVE',
  toStatus: 'SUSPENDED',
}

/** What a receiving system gets. */
export const CONTRACT_EXAMPLE = `POST <your https address>
X-NORVA-Event: PERMIT.SUSPENDED
X-NORVA-Delivery: <delivery id - repeat = same event>
X-NORVA-Timestamp: <unix seconds>
X-NORVA-Signature: v1=<hex HMAC-SHA256(secret, timestamp + "." + body)>

${JSON.stringify(EVENT)}`
