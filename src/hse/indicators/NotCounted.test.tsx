/*
 * Checks what NotCounted says about records without a project: nothing for null or for zeros,
 * otherwise only the kinds that have a count.
 */
import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import { NotCounted } from './NotCounted'

// Two assets alone give a text without a tone; one incident among them makes it a warning.
test.each([
  [null, null, null],
  [{ incidents: 0, assets: 0, openActions: 0 }, null, null],
  [{ incidents: 0, assets: 2, openActions: 0 }, 'assets 2', null],
  [
    { incidents: 1, assets: 2, openActions: 2 },
    'incidents 1 · assets 2 · open corrective actions 2',
    'warning',
  ],
])(
  'of %o a project’s figures say that they leave out "%s", in yellow only for an accident',
  (without, what, tone) => {
    const { container } = render(<NotCounted withoutProject={without} />)
    // A null stays null here and is compared as empty text.
    const text = what && `Not counted here, because they name no project: ${what}`
    expect(container.textContent).toBe(text ?? '')
    expect(container.querySelector('[data-tone]')?.getAttribute('data-tone') ?? null).toBe(tone)
  },
)
