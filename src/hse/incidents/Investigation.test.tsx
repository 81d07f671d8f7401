import { fireEvent, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { useAction } from '@/core/useAction'
import { showTo } from '@/testing/showTo'
import type { IncidentRecord } from '../incidentRecords'
import { Investigation } from './Investigation'

afterEach(() => vi.unstubAllGlobals())

const SAVE = 'save_norva_site_safety_investigation'

const press = () => fireEvent.click(screen.getByRole('button', { name: 'Save investigation' }))

test.each([
  ['serious', 1, false],
  ['not serious after all', 2, true],
])('that an accident is %s is stored at press %i', async (_, presses, was) => {
  const incident = {
    id: 'i',
    classification: 'FIRST_AID',
    status: 'UNDER_INVESTIGATION',
    isSerious: was,
    investigatorId: 'me',
    investigation: null,
  } as IncidentRecord
  const Part = () => (
    <Investigation
      incident={incident}
      action={useAction()}
      onChanged={async () => {}}
      people={[]}
      canWrite
      mayAct
    />
  )
  const save = vi.fn<(request: { body: unknown }) => unknown>(() => ({ success: true }))
  await showTo({ isOwner: true }, <Part />, { [SAVE]: save })

  fireEvent.click(screen.getByRole('checkbox', { name: /^Serious/ }))
  press()
  expect(screen.queryAllByRole('alert')).toHaveLength(presses - 1)
  if (presses > 1) {
    expect(screen.getByRole('alert').textContent).toMatch(/^This accident will no longer count as serious/)
    expect(save).not.toHaveBeenCalled()
    press()
  }
  await waitFor(() => expect(save).toHaveBeenCalledOnce())
  expect(save.mock.lastCall![0].body).toMatchObject({ p_fields: { isSerious: !was } })
})
