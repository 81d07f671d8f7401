/*
 * Checks that a contact's role is translated and that a phone number in Arabic digits becomes a
 * link that can be dialled.
 */
import { render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { answerRequests, keepSession } from '@/testing/answering'
import { Contacts } from './Contacts'

afterEach(() => vi.unstubAllGlobals())

test('whoever cannot read what a colleague has written still knows whom to call', async () => {
  keepSession('Sara')
  answerRequests({
    '/functions/v1/translate-texts': { data: { translations: { 'الحماية المدنية': 'Civil protection' } } },
  })
  render(<Contacts contacts={[{ role: 'الحماية المدنية', name: '', phone: '١٨٠' }]} />)
  // The translation arrives later, so findByText waits for it before the link is looked up in the
  // same line.
  const line = (await screen.findByText('Civil protection')).closest('li')!
  expect(line.querySelector('a')!.getAttribute('href')).toBe('tel:180')
})
