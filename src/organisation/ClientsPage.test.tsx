import { fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { unreached } from '@/testing/answering'
import { ClientsPage } from './ClientsPage'
import { showTo } from '@/testing/showTo'

afterEach(() => vi.unstubAllGlobals())

const client = (name: string) => ({
  id: name,
  name,
  clientType: 'COMPANY',
  status: 'ACTIVE',
  projects: [],
  sites: [],
})

const showClients = (answers: Record<string, unknown>) =>
  showTo(
    { isOwner: true },
    <MemoryRouter>
      <ClientsPage />
    </MemoryRouter>,
    answers,
  )

const edit = async (name: string) => {
  fireEvent.click(await screen.findByRole('button', { name: new RegExp(name) }))
  fireEvent.click(screen.getByRole('button', { name: 'Edit' }))
}

const note = (value: string) => fireEvent.change(screen.getByLabelText('Notes'), { target: { value } })

test('what is typed for one client stays when another, saved before, arrives late', async () => {
  let arrive!: () => void
  const saved = new Promise<void>((resolve) => (arrive = resolve))
  const asked = await showClients({
    list_norva_site_safety_clients: [client('Harbour'), client('Mill')],
    save_norva_site_safety_client: () => saved,
  })
  await edit('Harbour')
  note('Gate 2 is closed')
  fireEvent.click(screen.getByRole('button', { name: 'Save' }))
  await edit('Mill')
  note('Gate 3 is closed')
  arrive()
  await waitFor(() =>
    expect(asked.filter((path) => path.endsWith('list_norva_site_safety_clients'))).toHaveLength(2),
  )
  expect(screen.getByLabelText<HTMLInputElement>('Notes').value).toBe('Gate 3 is closed')
})

test('clients that could not be loaded are not said to be none', async () => {
  await showClients({ list_norva_site_safety_clients: unreached })
  await screen.findByText('Could not load the register.')
  expect(screen.queryByText('No clients yet.')).toBeNull()
})

test('a new client is shown, whatever was searched for before', async () => {
  const clients = [client('Harbour')]
  await showClients({
    list_norva_site_safety_clients: () => clients,
    save_norva_site_safety_client: () => {
      clients.push(client('Mill'))
      return { clientId: 'Mill' }
    },
  })
  await screen.findByRole('button', { name: /Harbour/ })
  fireEvent.change(screen.getByRole('searchbox'), { target: { value: 'Quay' } })
  fireEvent.click(screen.getByRole('button', { name: 'Add client' }))
  fireEvent.change(document.querySelector('[name=name]')!, { target: { value: 'Mill' } })
  fireEvent.click(screen.getByRole('button', { name: 'Save' }))
  await screen.findByRole('button', { name: /Mill/ })
})
