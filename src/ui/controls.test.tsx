import { fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState, type FormEvent } from 'react'
import { expect, test, vi } from 'vitest'
import { Button } from './Button'
import { FileInput } from './FileInput'
import { Modal } from './Modal'
import { Table } from './Table'
import { TextField } from './TextField'

test.each([
  ['a plain button', {}, 0],
  ['a submit button', { type: 'submit' }, 1],
  ['a submit button whose action is running', { type: 'submit', loading: true, disabled: false }, 0],
] as const)('%s in a form sends it %o %i times', async (_, properties, times) => {
  const handleSubmit = vi.fn((event: FormEvent) => event.preventDefault())
  render(
    <form onSubmit={handleSubmit}>
      <Button {...properties}>Go</Button>
    </form>,
  )
  await userEvent.click(screen.getByRole('button'))
  expect(handleSubmit).toHaveBeenCalledTimes(times)
})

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

function PasswordForm() {
  const [value, setValue] = useState('')
  return (
    <TextField
      label="Password"
      name="password"
      type="password"
      value={value}
      onChange={(event) => setValue(event.target.value)}
      helperText="At least 10 characters."
      error="Too short."
    />
  )
}

test('a password can be looked at, without a stop on the way through the form', async () => {
  render(<PasswordForm />)
  const input = screen.getByLabelText('Password')
  await userEvent.type(input, ' secret ')
  await userEvent.click(screen.getByRole('button', { name: 'Show password' }))
  expect(input).toHaveProperty('type', 'text')
  expect(input).toHaveProperty('value', ' secret ')
  expect(screen.getByRole('button', { name: 'Hide password' }).tabIndex).toBe(-1)
  expect(document.body.textContent).toBe('PasswordToo short.')
})

test('a file choice that was given up leaves no file', () => {
  const handleChange = vi.fn()
  const { container } = render(<FileInput name="photo" onChange={handleChange} allowCamera />)
  const [chooser, camera] = container.querySelectorAll('input')
  expect(camera!.getAttribute('capture')).toBe('environment')
  fireEvent.change(chooser!, { target: { files: [] } })
  expect(handleChange).toHaveBeenCalledWith(null)
})

test('a table shows that it loads before what it holds, and opens the row that was pressed', async () => {
  const handleOpen = vi.fn()
  const table = (data: string[], loading = false) => (
    <Table
      columns={[{ key: 'name', header: 'Name', render: (row: string) => row }]}
      data={data}
      getRowId={(row) => row}
      loading={loading}
      emptyMessage="Nothing yet."
      onRowClick={handleOpen}
    />
  )
  const { rerender } = render(table(['Crane'], true))
  expect(screen.queryByText('Crane')).toBeNull()
  rerender(table([]))
  screen.getByText('Nothing yet.')
  rerender(table(['Crane', 'Hoist']))
  await userEvent.click(screen.getByText('Hoist'))
  screen.getByRole('row', { name: 'Crane' }).focus()
  await userEvent.keyboard('{Enter}')
  expect(handleOpen.mock.calls).toEqual([['Hoist'], ['Crane']])
})
