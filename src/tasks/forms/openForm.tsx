import { fireEvent, render, screen } from '@testing-library/react'
import i18next, { type ParseKeys } from 'i18next'
import { Suspense } from 'react'
import { MemoryRouter, Route, Routes, useLocation } from 'react-router'
import { SIGNED_IN_PAGES } from '@/app/signedInPages'
import { answerRequests } from '@/testing/answering'
import { newTaskPath, type SafetyActivityKey } from '@/work/activities'
import type { Entries } from './exampleJobs'

export const RECORD = '/rest/v1/rpc/record_norva_site_safety_calculation'
export const RULES = '/rest/v1/rpc/list_norva_site_safety_policy_rules'

interface Recorded {
  p_inputs: object
  p_outputs: { kind: string; governingLimits?: { effective: number }[] }
}

function TaskPage() {
  const { pathname, state } = useLocation()
  return <p>{`opened ${pathname} ${JSON.stringify(state)}`}</p>
}

export const submit = () => fireEvent.click(screen.getByRole('button', { name: 'Create task' }))

/** For tests: opens the form of an activity before a backend that answers `answers`, and hears what it is sent. */
export async function openForm(activity: SafetyActivityKey, answers: Record<string, unknown> = {}) {
  const sent: { task?: { p_title: string; p_context: object }; results: Recorded[] } = { results: [] }
  answerRequests({
    '/rest/v1/rpc/create_norva_site_safety_task': ({ body }: { body: never }) => {
      sent.task = body
      return { success: true, taskId: 't1' }
    },
    [RECORD]: ({ body }: { body: never }) => {
      sent.results.push(body)
      return { success: true, calculationId: 'c' }
    },
    ...answers,
  })
  const Page = SIGNED_IN_PAGES[newTaskPath(activity)]!
  const { container } = render(
    <MemoryRouter initialEntries={['/']}>
      <Suspense>
        <Routes>
          <Route path="/" element={<Page />} />
          <Route path="/tasks/:taskId" element={<TaskPage />} />
        </Routes>
      </Suspense>
    </MemoryRouter>,
  )
  // The page's code comes first, which takes a while on a busy machine.
  await screen.findByLabelText(/^Task title/, {}, { timeout: 20_000 })

  function enter(entries: Entries) {
    for (const [name, value] of Object.entries(entries)) {
      const control =
        container.querySelector(`[name="${name}"]`) ??
        screen.getByRole('switch', { name: i18next.t(`tasks:${name}` as ParseKeys) })
      if (value === true) fireEvent.click(control)
      else fireEvent.change(control, { target: { value } })
    }
  }
  function enterEverywhere(value: string) {
    for (const control of container.querySelectorAll('input[inputmode=decimal]')) {
      fireEvent.change(control, { target: { value } })
    }
  }
  return { container, sent, enter, enterEverywhere }
}
