/*
 * Renders the stopped notice for one safety officer in four situations and compares whether the
 * name is on screen with what the case expects.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { Stopped } from './Stopped'

// Window ends lie an hour either side of the current time, so no case depends on the calendar.
test.each([
  ['as long as the work lasts', {}, true],
  ['for another hour', { windowEnd: new Date(Date.now() + 3_600_000).toISOString() }, true],
  ['until an hour ago', { windowEnd: new Date(Date.now() - 3_600_000).toISOString() }, false],
  ['no longer, having left', { isDeactivated: true }, false],
])('stopped work waits for the safety officer who answers for it %s: %o, %s', (_, held, isAwaited) => {
  const officer = { role: 'SAFETY_OFFICER', name: 'Karim', ...held }
  render(<Stopped permit={{ status: 'SUSPENDED', responsibilities: [officer] } as never} />)
  expect(screen.queryByText(/Karim/) !== null).toBe(isAwaited)
})
