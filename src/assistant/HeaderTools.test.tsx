/*
 * Opens each tool from the header, starts an emergency report from inside it and then presses the
 * search shortcut. The emergency dialog must be the only one left.
 */
import { fireEvent, screen, within } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { showTo } from '@/testing/showTo'
import { HeaderTools } from './HeaderTools'

test.each(['Search', 'NORVA AI Assistant'])(
  'an emergency is reported from "%s", which covers the red button of the page',
  async (tool) => {
    await showTo(
      {},
      <MemoryRouter>
        <HeaderTools />
      </MemoryRouter>,
      {},
    )
    fireEvent.click(screen.getByRole('button', { name: tool }))
    const opened = await screen.findByRole('dialog')
    fireEvent.click(within(opened).getByRole('button', { name: 'Report emergency' }))
    // Would open the search in place of the report if the shortcut ignored what is open.
    fireEvent.keyDown(window, { code: 'KeyK', ctrlKey: true })
    // The query without a name throws if there is more than one dialog, so this also shows that
    // the tool has closed.
    expect(screen.getByRole('dialog', { name: 'Report an emergency' })).toBe(screen.getByRole('dialog'))
  },
)
