import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { PermitDocument as Content } from '../permitRepository'
import { PermitDocument } from './PermitDocument'

const at = (hour: number) => new Date(Date.UTC(2031, 2, 10, hour)).toISOString()

const signed = { role: 'EXECUTOR', signerName: 'Sara', signature: 'kept from the reader', revision: 1 }

/** What the paper of a permit says that was asked for from 6:00 on, and started at 8:00. */
function paperOf(hours: number, hasStarted: boolean) {
  const permit = {
    content: {
      permitType: 'GENERAL',
      revision: 1,
      validFrom: at(6),
      validTo: at(6 + hours),
      workers: [],
      assets: [],
      checks: [],
      signoffs: [signed],
    },
    closure: { signoffs: [] },
    links: { children: [], mocs: [] },
  }
  const started = { effectiveStart: at(8), maxActiveUntil: at(Math.min(6 + hours, 20)) }
  const { container } = render(
    <PermitDocument
      permit={permit as unknown as Content}
      card={{
        id: 'p1',
        projectId: null,
        status: hasStarted ? 'ACTIVE' : 'APPROVED',
        policy: { maxActiveHours: 12, requiresIsolation: false, closesDaily: false },
        ...(hasStarted ? started : { effectiveStart: null, maxActiveUntil: null }),
      }}
      organization=""
      address={null}
      pictures={{}}
      doubts={[]}
    />,
  )
  return container.textContent
}

test.each([
  [22, true, 'Maximum'],
  [22, false, 'Max hours: 12 h'],
  [10, true, undefined],
  [10, false, undefined],
])('the paper of %d hours of work, started: %s, says when they end earlier', (hours, hasStarted, end) => {
  expect(/Maximum|Max hours: \d+ h/.exec(paperOf(hours, hasStarted)!)?.[0]).toBe(end)
})

test('a signature that the reader may not see does not look like a line that still waits for one', () => {
  expect(paperOf(10, true)).toMatch(/Sara.*signed/)
})
