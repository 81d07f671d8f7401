import { render, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { NumbersToCall } from './NumbersToCall'

const planOf = (title: string) => ({
  id: title,
  title,
  assemblyPoints: 'Gate 2',
  contacts: [{ role: 'Ambulance', name: '', phone: '123' }],
})

test.each([
  ['of one plan are open', ['Quay'], '/emergency', true],
  ['of several plans leave the list of people in sight', ['Quay', 'Tanks'], '/emergency', false],
  ['open for whoever comes to call', ['Quay', 'Tanks'], '/emergency#numbers', true],
])('the numbers %s', (_, titles, address, isOpen) => {
  render(
    <MemoryRouter initialEntries={[address]}>
      <NumbersToCall plans={titles.map(planOf)} />
    </MemoryRouter>,
  )
  expect(screen.getByText('Quay').closest('details')!.open).toBe(isOpen)
})

test('whoever comes to call where no plan is in force is told so', () => {
  render(
    <MemoryRouter initialEntries={['/emergency#numbers']}>
      <NumbersToCall plans={[]} />
    </MemoryRouter>,
  )
  expect(screen.getByText(/No emergency plans/).closest('details')!.open).toBe(true)
})
