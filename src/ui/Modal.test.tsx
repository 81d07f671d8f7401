import { fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { Button } from './Button'
import { Modal } from './Modal'

test('only a press that begins beside a dialog closes it, and none when its own buttons must', () => {
  const handleClose = vi.fn()
  const dialog = (closable: boolean) => (
    <Modal isOpen onClose={handleClose} title="Stop work" closable={closable}>
      Body
    </Modal>
  )
  const { rerender } = render(dialog(true))
  const panel = screen.getByRole('dialog', { name: 'Stop work' })
  fireEvent.mouseDown(panel)
  fireEvent.mouseUp(panel.parentElement!)
  expect(handleClose).not.toHaveBeenCalled()
  fireEvent.mouseDown(panel.parentElement!)
  fireEvent.click(screen.getByRole('button', { name: 'Close' }))
  expect(handleClose).toHaveBeenCalledTimes(2)

  rerender(dialog(false))
  fireEvent.mouseDown(panel.parentElement!)
  expect(handleClose).toHaveBeenCalledTimes(2)
  expect(screen.queryByRole('button')).toBeNull()
})

test('a dialog takes the focus from the button that opened it, and gives it back', async () => {
  const handleOpen = vi.fn()
  const page = (isOpen: boolean) => (
    <>
      <Button onClick={handleOpen}>Delete</Button>
      <Modal isOpen={isOpen} onClose={vi.fn()} title="Delete the crane?">
        Body
      </Modal>
    </>
  )
  const { rerender } = render(page(false))
  const opener = screen.getByRole('button')
  opener.focus()
  rerender(page(true))
  await userEvent.keyboard('{Enter}')
  expect(handleOpen).not.toHaveBeenCalled()
  rerender(page(false))
  expect(document.activeElement).toBe(opener)
})
