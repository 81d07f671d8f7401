/*
 * Renders the notice over one refused hand-back step for two readers and compares its sentences in
 * order. Both read that Ahmed is awaited; only the reader without the owner's role is also told
 * whom to ask when he is away.
 */
import { screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import type { Permit } from '../permitRecords'
import { WhoMay } from './WhoMay'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['a foreman', {}, ['Waiting for: Ahmed', 'If they are away, ask the owner or an admin.']],
  ['the owner', { isOwner: true }, ['Waiting for: Ahmed']],
])('%s who may not hand an area back reads who may', async (_, reader, texts) => {
  const steps = [{ step: 'HAND_BACK', refusal: 'THIS STEP IS NOT YOURS', waitsFor: 'Ahmed' }]
  await showTo(reader, <WhoMay form="handback" permit={{ steps } as Permit} />, {})
  expect(screen.getAllByText(/^Waiting|^If/).map(({ textContent }) => textContent)).toEqual(texts)
})
