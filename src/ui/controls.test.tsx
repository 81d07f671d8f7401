import { fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState, type FormEvent } from 'react'
import { expect, test, vi } from 'vitest'
import { AskingButton } from './AskingButton'
import { Button } from './Button'
import { DotLine } from './DotLine'
import { FileInput } from './FileInput'
import type { Typed } from './LabelledInput'
import { wholeNumbers } from './phoneNumbers'
import { SelectField } from './SelectField'
import { Table } from './Table'
import { TextField } from './TextField'
import { Toggle } from './Toggle'
import { useFields } from './useFields'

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

const press = (detail = 1) => fireEvent.click(screen.getByRole('button'), { detail })

test('a button that asks sends its form at the second press, and asks again when it has something else to say', () => {
  const handleSubmit = vi.fn((event: FormEvent) => event.preventDefault())
  const form = (asks: string | null) => (
    <form onSubmit={handleSubmit}>
      <AskingButton type="submit" asks={asks}>
        Go
      </AskingButton>
    </form>
  )
  const { rerender } = render(form('PTW-1 stops now.'))
  press()
  // The second half of a double tap.
  press(2)
  expect(screen.getByRole('alert').textContent).toMatch(/^PTW-1 stops now\..*Press again if you are sure\.$/)
  expect(handleSubmit).toHaveBeenCalledTimes(0)
  press()
  expect(handleSubmit).toHaveBeenCalledTimes(1)
  rerender(form('PTW-2 stops now.'))
  press()
  expect(handleSubmit).toHaveBeenCalledTimes(1)
  rerender(form(null))
  press()
  expect(handleSubmit).toHaveBeenCalledTimes(2)
  rerender(form('PTW-2 stops now.'))
  expect(screen.queryByRole('alert')).toBeNull()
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

function Depth({ onRead }: { onRead: (value: string) => void }) {
  const { values, change, field } = useFields({ depth: '' })
  return (
    <>
      <TextField {...field('depth')} label="Depth" type="number" />
      <Button onClick={() => onRead(values.depth)}>Read</Button>
      <Button onClick={() => change({ depth: '' })}>Empty</Button>
    </>
  )
}

const EITHER = /can mean 1\.5 or 1500/

test.each<[typed: string, read: string, complaint?: RegExp]>([
  ['2.9', '2.9'],
  ['2,9', '2.9'],
  ['١٢٫٥', '12.5'],
  ['٢،٩', '2.9'],
  ['0,05', '0.05'],
  ['0,012', '0.012'],
  ['٤٬٢١٠', '4210'],
  ['٠٬٥٠٠', '', /not a number/],
  ['1,5000', '1.5000'],
  ['1,500', '', EITHER],
  ['1.500', '1.500'],
  ['12.000', '', /can mean 12 or 12000/],
  ['١،٥٠٠', '', EITHER],
  ['1,500,000', '', /not a number/],
  ['1,250.50', '1250.50'],
  ['12,50.5', '', /not a number/],
  ['3e', '', /not a number/],
])('a number typed as %s is read as "%s"', async (typed, read, complaint) => {
  const handleRead = vi.fn()
  render(<Depth onRead={handleRead} />)
  const input = screen.getByLabelText('Depth')
  await userEvent.type(input, typed)
  expect(input).toHaveProperty('value', typed)
  if (complaint) screen.getByText(complaint)
  else expect(input.getAttribute('aria-invalid')).toBe('false')
  await userEvent.click(screen.getByRole('button', { name: 'Read' }))
  expect(handleRead).toHaveBeenCalledWith(read)
  if (complaint) return
  await userEvent.click(screen.getByRole('button', { name: 'Empty' }))
  expect(input).toHaveProperty('value', '')
})

test.each<[name: string, typed: string, read: string, complaint?: RegExp]>([
  ['loadKg', '12.500', '', /can mean 12\.5 or 12500/],
  ['massKg-0', '1.200', '', /can mean 1\.2 or 1200/],
  ['roomTotalL', '2.400', '', /can mean 2\.4 or 2400/],
  ['loadKg', '12.5', '12.5'],
  ['loadKg', '12.345', '', /can mean 12\.3450 or 12345/],
  ['roomTotalL', '3,785', '', /can mean 3\.7850 or 3785/],
  ['loadKg', '12.3450', '12.3450'],
  ['loadKg', '1250,000', '', /can mean 1250 or 1250000/],
  ['requiredKg', '707.107', '707.107'],
  ['loadKg', '0.125', '0.125'],
  ['chemical-maxQuantity', '1.500', '', /can mean 1\.5 or 1500/],
  ['hours', '1.250', '', /can mean 1\.25 or 1250/],
  ['hours-0', '1.250', '1.250'],
  ['depthM', '1.500', '1.500'],
])('%s typed as %s is read as "%s"', (name, typed, read, complaint) => {
  const handleChange = vi.fn(({ target }: Typed) => target.value)
  render(<TextField name={name} type="number" value="" onChange={handleChange} />)
  fireEvent.change(screen.getByRole('textbox'), { target: { value: typed } })
  expect(handleChange).toHaveReturnedWith(read)
  if (complaint) screen.getByText(complaint)
})

test('a select and a switch tell what was chosen, and show what their page keeps', async () => {
  const [handleSelect, handleSwitch] = [vi.fn(), vi.fn()]
  const options = ['LOW', 'HIGH'].map((value) => ({ value, label: `Risk ${value}` }))
  render(
    <>
      <SelectField
        label="Risk"
        name="risk"
        value="LOW"
        options={options}
        onChange={(event) => handleSelect(event.target.value)}
      />
      <Toggle label="Lone work" checked onChange={handleSwitch} />
    </>,
  )
  await userEvent.selectOptions(screen.getByLabelText('Risk'), 'Risk HIGH')
  await userEvent.click(screen.getByRole('switch', { name: 'Lone work', checked: true }))
  expect([handleSelect.mock.calls, handleSwitch.mock.calls]).toEqual([[['HIGH']], [[false]]])
  expect(screen.getByLabelText('Risk')).toHaveProperty('value', 'LOW')
  screen.getByRole('switch', { checked: true })
})

function Photo() {
  const [file, setFile] = useState<File | null>(null)
  return <FileInput name="photo" value={file} onChange={setFile} allowCamera />
}

test('a file can be chosen again after another, and a choice that was given up leaves none', async () => {
  const { container } = render(<Photo />)
  const [chooser, camera] = container.querySelectorAll('input')
  const plate = new File([], 'plate.jpg')
  await userEvent.upload(chooser!, plate)
  expect(camera!.getAttribute('capture')).toBe('environment')
  await userEvent.upload(camera!, new File([], 'hook.jpg', { type: 'image/jpeg' }))
  await userEvent.upload(chooser!, plate)
  screen.getByText('plate.jpg')
  fireEvent.change(chooser!, { target: { files: [] } })
  screen.getByText('No file chosen')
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
  screen.getByRole('button', { name: 'Crane' }).focus()
  await userEvent.keyboard('{Enter}')
  expect(handleOpen.mock.calls).toEqual([['Hoist'], ['Crane']])
})

function DueForm() {
  const { field } = useFields({ due: '' })
  return <TextField {...field('due')} type="date" label="Due" />
}

test('a year that nobody means is pointed out at once, unless it is still being typed', () => {
  render(<DueForm />)
  const due = screen.getByLabelText('Due')
  const isRefused = (value: string) => {
    fireEvent.change(due, { target: { value } })
    return due.getAttribute('aria-invalid')
  }
  expect(['0026-12-23', '2026-12-23', '3026-12-23'].map(isRefused)).toEqual(['false', 'false', 'true'])
  isRefused('0026-12-23')
  fireEvent.blur(due)
  expect(due.getAttribute('aria-invalid')).toBe('true')
})

test('a day that a browser may have taken for another is written out below', () => {
  render(<DueForm />)
  const due = screen.getByLabelText('Due')
  const helpWith = (value: string) => {
    fireEvent.change(due, { target: { value } })
    return document.getElementById('due-message')?.textContent
  }
  expect(['0202-05-12', '2026-05-12', '2026-05-13', '2026-05-05'].map(helpWith)).toEqual([
    undefined,
    '12 May 2026',
    undefined,
    undefined,
  ])
})

test('a phone number among other facts keeps its groups in their order', () => {
  render(<DotLine>{['Ahmed', '٠١٠ ١٢٣٤ ٥٦٧٨']}</DotLine>)
  expect(screen.getByText(/٥٦٧٨/).textContent).toBe(wholeNumbers('٠١٠ ١٢٣٤ ٥٦٧٨'))
})
