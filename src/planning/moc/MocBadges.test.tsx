/*
 * Checks which badges a refused or cancelled change shows when its work was already done, and
 * whether it still counts as current.
 */
import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { MocRecord } from '../mocRepository'
import { MocBadges } from './MocBadges'
import { isCurrent } from './mocSteps'

test.each([
  ['REJECTED', true, 'RejectedImplemented', true],
  ['CANCELLED', true, 'CancelledImplemented', false],
  ['REJECTED', false, 'Rejected', false],
])(
  'a change that is %s and was done before its approval (%s) reads %s, and is current: %s',
  (status, isDone, badges, isShown) => {
    // Without a risk and with no open impacts, only the status badges add to the text compared
    // below.
    const change = { status, implementedBeforeApproval: isDone, impactsOpen: 0 } as MocRecord
    const { container } = render(<MocBadges change={change} />)
    expect(container.textContent).toBe(badges)
    expect(isCurrent(change)).toBe(isShown)
  },
)
