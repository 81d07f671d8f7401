/*
 * Plays a fast typist against the quick search: Enter is pressed while the list still shows the
 * record found for the earlier word.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { MemoryRouter, useLocation } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { answerRequests } from '@/testing/answering'
import { QuickSearch } from './QuickSearch'

afterEach(() => vi.unstubAllGlobals())

const Address = () => <span data-testid="address">{useLocation().search}</span>

test('Enter opens what was typed, and not what the words before had found', async () => {
  // The answer repeats the query as the record's id, so the address at the end tells which word's
  // answer was opened.
  answerRequests({
    '/rest/v1/rpc/search_norva_site_safety': ({ body }: { body: { p_query: string } }) => [
      { kind: 'CHEMICAL', id: body.p_query, title: `The ${body.p_query}`, subtitle: null },
    ],
  })
  render(
    <MemoryRouter>
      <Address />
      <QuickSearch onClose={() => {}} onAsk={() => {}} onEmergency={() => {}} />
    </MemoryRouter>,
  )
  const input = screen.getByRole('combobox')
  fireEvent.change(input, { target: { value: 'zzexcavator' } })
  await screen.findByText('The zzexcavator')
  fireEvent.change(input, { target: { value: 'zzacetone' } })
  // No wait comes before this key, so the excavator is still listed and the search for acetone
  // still pending.
  fireEvent.keyDown(input, { key: 'Enter' })
  await waitFor(() => expect(screen.getByTestId('address').textContent).toBe('?focus=zzacetone'))
})
