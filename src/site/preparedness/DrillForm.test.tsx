/*
 * Types evacuation times into the drill form and checks when the hint with the reading of the
 * number appears.
 */
import { fireEvent, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { useAction } from '@/core/useAction'
import { showTo } from '@/testing/showTo'
import { DrillForm } from './DrillForm'

afterEach(() => vi.unstubAllGlobals())

/**
 * useAction is a hook and needs a component to run in.
 */
const Part = () => <DrillForm plans={[]} action={useAction()} onSaved={async () => {}} onClose={() => {}} />

test('a bare number shows as the evacuation time that it is read as', async () => {
  await showTo({}, <Part />, {})
  const time = screen.getByLabelText(/^Evacuation time/)
  fireEvent.change(time, { target: { value: '5' } })
  expect(screen.getByText('= 0:05')).toBeTruthy()
  // With a colon the entry already says what it means, so the hint goes away.
  fireEvent.change(time, { target: { value: '5:00' } })
  expect(screen.queryByText(/^=/)).toBe(null)
})
