/*
 * Holds back a page's code by hand to see when its records are asked for and which answer it then
 * shows. The page is a small component that asks the backend itself, so the list of requests tells
 * whether it took the early answer or asked again.
 */
import { render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { backendService } from '@/core/backendService'
import { useLoaded } from '@/core/useLoaded'
import { answerRequests } from '@/testing/answering'
import { lazyPage } from './lazyPage'

const CLIENTS = '/rest/v1/rpc/list_norva_site_safety_clients'
const backend = backendService({ unavailable: 'OUT OF REACH' })

function Clients() {
  const { value, failure } = useLoaded(() => backend.call<string>('list_norva_site_safety_clients'))
  return <p>{value ?? failure}</p>
}

/** The page's code comes when it is let through. */
function pageOfClients() {
  let arrive!: () => void
  // The executor runs at once, so `arrive` is set before it is returned. Each load of this page
  // waits for the same promise.
  const code = new Promise<void>((resolve) => (arrive = resolve))
  const Page = lazyPage({
    load: () => code.then(() => ({ Clients })),
    asks: { list_norva_site_safety_clients: {} },
  })
  return { Page, arrive }
}

afterEach(() => vi.unstubAllGlobals())

test('its records come beside its code, once, and each later visit reads them anew', async () => {
  let count = 0
  const asked = answerRequests({ [CLIENTS]: () => `answer ${++count}` })
  const { Page, arrive } = pageOfClients()
  const { unmount } = render(<Page />)
  await expect.poll(() => asked).toEqual([CLIENTS])
  arrive()
  await screen.findByText('answer 1')
  // Still one request: the page took the answer that was asked for ahead.
  expect(asked).toEqual([CLIENTS])

  unmount()
  render(<Page />)
  // The code is there now, so the page shows at once and asks for itself.
  await screen.findByText('answer 2')
  expect(asked).toEqual([CLIENTS, CLIENTS])
})

test('whoever left before the code came finds no old records, and a lost answer is asked for again', async () => {
  const answers: Record<string, unknown> = { [CLIENTS]: 'old' }
  const asked = answerRequests(answers)
  const { Page, arrive } = pageOfClients()
  const { unmount } = render(<Page />)
  await expect.poll(() => asked).toHaveLength(1)
  // Leaving drops the early answer 'old', which nobody has read.
  unmount()

  answers[CLIENTS] = new TypeError('Failed to fetch')
  render(<Page />)
  await expect.poll(() => asked).toHaveLength(2)
  // Gives the failed request time to settle before the code comes, so that the page meets a lost
  // answer and not a pending one.
  await new Promise((resolve) => setTimeout(resolve, 20))
  answers[CLIENTS] = 'new'
  arrive()
  await screen.findByText('new')
})
