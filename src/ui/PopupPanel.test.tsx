import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useRef, useState } from 'react'
import { expect, test } from 'vitest'
import { PopupPanel } from './PopupPanel'

function Page() {
  const trigger = useRef<HTMLButtonElement>(null)
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <input />
      <button ref={trigger} onMouseEnter={() => setOpen(true)} onClick={() => setOpen(true)}>
        21°
      </button>
      {isOpen && (
        <PopupPanel trigger={trigger} side="below" width={300} label="Weather" onClose={() => setOpen(false)}>
          Clear sky
        </PopupPanel>
      )}
    </>
  )
}

test('a panel takes the focus from the button that was pressed, and from nobody who is typing', async () => {
  const user = userEvent.setup()
  const { unmount } = render(<Page />)
  await user.type(screen.getByRole('textbox'), 'Fire at ')
  await user.hover(screen.getByRole('button'))
  screen.getByRole('dialog', { name: 'Weather' })
  await user.keyboard('gate 3')
  expect(screen.getByRole<HTMLInputElement>('textbox').value).toBe('Fire at gate 3')

  unmount()
  render(<Page />)
  await user.tab()
  await user.tab()
  await user.keyboard('{Enter}')
  expect(document.activeElement).toBe(screen.getByRole('dialog'))
})
