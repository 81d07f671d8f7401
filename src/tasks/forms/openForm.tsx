/*
 * Renders an activity's form in a memory router for tests, with ready answers for the two requests
 * that create a task and record a calculation. What the form sends is collected in `sent`, which a
 * test compares after filling the controls with `enter` or `enterEverywhere` and calling `submit`.
 * Creation leads to a small task page that prints its path and navigation state as text, so both
 * can be found on the screen.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import i18next, { type ParseKeys } from 'i18next'
import { MemoryRouter, Route, Routes, useLocation } from 'react-router'
import { answerRequests } from '@/testing/answering'
import type { SafetyActivityKey } from '@/work/activities'
import { ActivityFormPage } from './ActivityFormPage'
import { ACTIVITY_FORMS } from './activityForms'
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
export function openForm(activity: SafetyActivityKey, answers: Record<string, unknown> = {}) {
  const sent: { task?: { p_title: string; p_context: object }; results: Recorded[] } = { results: [] }
  // `answers` is spread last, so a test can replace either default handler, for example to refuse
  // a record. `sent` then no longer hears of that request.
  answerRequests({
    '/rest/v1/rpc/create_norva_site_safety_task': ({ body }: { body: never }) => {
      sent.task = body
      return { success: true, taskId: 't1' }
    },
    [RECORD]: ({ body }: { body: never }) => {
      // Records are appended in the order of their arrival, so `results[0]` is the first
      // calculation sent.
      sent.results.push(body)
      return { success: true, calculationId: 'c' }
    },
    ...answers,
  })
  const { container } = render(
    <MemoryRouter initialEntries={['/']}>
      <Routes>
        <Route path="/" element={<ActivityFormPage form={ACTIVITY_FORMS[activity]} />} />
        <Route path="/tasks/:taskId" element={<TaskPage />} />
      </Routes>
    </MemoryRouter>,
  )

  function enter(entries: Entries) {
    for (const [name, value] of Object.entries(entries)) {
      // The name attribute is tried first. A control without one must be a switch, found by its
      // translated label, and `getByRole` throws when there is none, so a misspelt entry fails the
      // test.
      const control =
        container.querySelector(`[name="${name}"]`) ??
        screen.getByRole('switch', { name: i18next.t(`tasks:${name}` as ParseKeys) })
      if (value === true) fireEvent.click(control)
      else fireEvent.change(control, { target: { value } })
    }
  }
  // Reaches each decimal input in the form, unnamed or repeated ones included, and leaves selects,
  // switches and text fields alone.
  function enterEverywhere(value: string) {
    for (const control of container.querySelectorAll('input[inputmode=decimal]')) {
      fireEvent.change(control, { target: { value } })
    }
  }
  return { container, sent, enter, enterEverywhere }
}
