import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { answerRequests } from '@/core/answering'
import { AuthProvider } from '@/core/auth'
import { NewReferencePage } from './NewReferencePage'

test('a file that is too large is refused before its reference is made', async () => {
  const asked = answerRequests({})
  render(
    <AuthProvider>
      <NewReferencePage />
    </AuthProvider>,
    { wrapper: MemoryRouter },
  )
  await userEvent.type(screen.getByLabelText(/^Title/), 'Labour law')
  await userEvent.type(screen.getByLabelText(/^Issuing/), 'Ministry')
  const law = new File([], 'law.pdf')
  Object.defineProperty(law, 'size', { value: 51 * 1024 * 1024 })
  await userEvent.upload(screen.getByLabelText(/^Upload/), law)
  await userEvent.click(screen.getByRole('button', { name: 'Create reference' }))
  await screen.findAllByText(/larger than 50 MB/)
  expect(asked).toEqual([])
})
