import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { MocRecord } from '../mocRepository'
import { MocBadges } from './MocBadges'

test.each([
  ['REJECTED', true, 'RejectedImplemented'],
  ['CANCELLED', true, 'CancelledImplemented'],
  ['REJECTED', false, 'Rejected'],
])('a change that is %s and was done before its approval (%s) reads %s', (status, isDone, badges) => {
  const change = { status, implementedBeforeApproval: isDone, impactsOpen: 0 } as MocRecord
  const { container } = render(<MocBadges change={change} />)
  expect(container.textContent).toBe(badges)
})
