import { act, render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { emergencyCalls } from '@/site/emergencyCalls'
import { answerRequests, keepSession } from '@/testing/answering'
import { UnheardCalls } from './UnheardCalls'

test('whoever is refused while they report an emergency reads that nobody has heard it', async () => {
  keepSession('account')
  const refused = Response.json({ message: 'Not authenticated or no organization.' }, { status: 400 })
  answerRequests({ '/rest/v1/rpc/report_norva_site_safety_emergency': refused })
  render(<UnheardCalls />)
  await act(() => emergencyCalls.call('Fire in hall 4'))
  expect(screen.getByRole('status').textContent).toContain('Nobody has heard your call. Call somebody now.')
})
