/*
 * Plays through a save that meets a colleague's newer version, with the repository replaced by one
 * stored object in memory. The hook opens version '1' while version '2' is already stored, so its
 * first attempt is refused and it has to merge and try again.
 */
import { act, renderHook } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { fail, ok, OVERTAKEN } from '@/core/serviceResult'
import type { MethodStatement, WorkStep } from '../methodStatementRecords'
import { methodStatementRepository as statements } from '../methodStatementRepository'
import { newWorkStep } from '../workSteps'
import { useStatementForm } from './useStatementForm'

vi.mock('@/core/auth', () => ({ useAuth: () => ({ profile: { id: 'me' } }) }))

/**
 * Each step has the id 'a', so the opened, the edited and the colleague's step are versions of the
 * same one.
 */
const step = (description: string, notes: string): WorkStep => ({
  ...newWorkStep(1),
  id: 'a',
  description,
  notes,
})

test('what a colleague has saved meanwhile stands beside what is saved here', async () => {
  const opened = {
    id: 'ms',
    status: 'DRAFT',
    canEdit: true,
    editedAt: '1',
    workTeam: [{ name: 'Ali', job: '' }],
  }
  const statement = { ...opened, workSteps: [step('Dig', '')] } as unknown as MethodStatement
  // The colleague's version adds an assembly point and Omar, and rewords the step.
  let stored = {
    ...statement,
    editedAt: '2',
    formDetails: { assemblyPoint: 'Gate 5' },
    workTeam: [...opened.workTeam, { name: 'Omar', job: '' }],
    workSteps: [step('Dig by hand', '')],
  }
  // Accepts fields only for the state that is stored, as the hook's retry expects. State '1'
  // against '2' answers OVERTAKEN and leaves the stored object alone.
  const save = <T,>(state: string | null | undefined, fields: object, answer: T) => {
    if (state !== stored.editedAt) return Promise.resolve(fail('Somebody was faster.', OVERTAKEN))
    stored = { ...stored, ...fields }
    return Promise.resolve(ok(answer))
  }
  vi.spyOn(statements, 'getMethodStatement').mockImplementation(() => Promise.resolve(ok(stored)))
  vi.spyOn(statements, 'updateMethodStatement').mockImplementation((_, fields, state) =>
    save(state, fields, { editedAt: stored.editedAt }),
  )
  vi.spyOn(statements, 'saveWorkSteps').mockImplementation((_, workSteps, state) =>
    save(state, { workSteps }, [...workSteps]),
  )

  const { result } = renderHook(() => useStatementForm(statement, () => Promise.resolve()))
  act(() =>
    result.current.edit({
      department: 'Pumps',
      team: [
        { name: 'Ali', job: '' },
        { name: 'Nour', job: '' },
      ],
    }),
  )
  // This edit touches only the notes; the description still reads as it was opened, so the
  // colleague's wording can win.
  act(() => result.current.edit({ workSteps: [step('Dig', 'Slowly')] }))
  await act(async () => expect(await result.current.save()).toMatchObject({ success: true }))

  // Nour and Omar were added on different sides and both remain, and the one step carries the
  // colleague's description with the notes written here.
  expect(stored).toMatchObject({
    department: 'Pumps',
    formDetails: { assemblyPoint: 'Gate 5' },
    workTeam: [{ name: 'Ali' }, { name: 'Nour' }, { name: 'Omar' }],
    workSteps: [{ description: 'Dig by hand', notes: 'Slowly' }],
  })
})
