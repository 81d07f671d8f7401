import { act, fireEvent, render, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import english from '@/locales/en'
import { INDICATORS } from './cards/busyDay'
import { LeadingIndicatorsCard } from './LeadingIndicatorsCard'

const { k: names } = english.hse.leading

const valueOf = (key: keyof typeof names) => screen.getByText(names[key]).nextElementSibling as HTMLElement

afterEach(() => void vi.unstubAllGlobals())

test('the indicators are those of the chosen period, however late the answer for another one comes', async () => {
  const answers = new Map<number, (response: Response) => void>()
  vi.stubGlobal('fetch', (_: string, { body }: { body: string }) => {
    const { p_days } = JSON.parse(body)
    return new Promise<Response>((resolve) => answers.set(p_days, resolve))
  })
  const answer = (days: number, stopWorkEvents: number) =>
    act(async () => {
      answers.get(days)!(Response.json({ ...INDICATORS, stopWorkEvents }))
      await new Promise((resolve) => setTimeout(resolve))
    })

  render(<LeadingIndicatorsCard />)
  const period = screen.getByLabelText(english.hse.leading.period)
  fireEvent.change(period, { target: { value: '365' } })
  await waitFor(() => expect([...answers.keys()]).toEqual([30, 365]))
  await answer(365, 52)
  await answer(30, 4)
  expect(valueOf('stopWorkEvents').textContent).toBe('52')

  expect(valueOf('contractorCompliance').textContent).toBe('85%')
  expect(valueOf('capaEffectivenessRate').textContent).toBe('—')
  expect(valueOf('sifConfirmed').dataset.alert).toBe('true')
  expect(valueOf('stopWorkEvents').dataset.alert).toBe('false')
  screen.getByText('Repeat hazards: Housekeeping ×5، Lifting ×3')
})
