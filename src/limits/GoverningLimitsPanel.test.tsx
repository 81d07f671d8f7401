/*
 * Runs the hook and the panel together over prepared answers, as a form would use them. The tests
 * follow the values from the law's baseline to the loaded rules, through a failed request and a
 * second try, and across a change of activity.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { answerRequests, unreached } from '@/testing/answering'
import type { SafetyActivityKey } from '@/work/activities'
import { GoverningLimitsPanel } from './GoverningLimitsPanel'
import { useGoverningLimits } from './useGoverningLimits'

const RULES = '/rest/v1/rpc/list_norva_site_safety_policy_rules'

const rule = (rest: object) => ({
  id: crypto.randomUUID(),
  kind: 'LIMIT',
  parameterKey: 'fallProtectionTriggerM',
  status: 'APPROVED_ACTIVE',
  referenceTitle: 'Work at height procedure',
  clauseRef: '',
  ...rest,
})

/**
 * The `output` element makes the loading state and the value in use visible, so a test can wait
 * for a text such as "ready 1.2".
 */
function Form({ activity = 'WORKING_AT_HEIGHT' }: { activity?: SafetyActivityKey }) {
  const state = useGoverningLimits(activity)
  return (
    <>
      <output>{`${state.loading ? 'loading' : 'ready'} ${state.values.fallProtectionTriggerM}`}</output>
      <GoverningLimitsPanel state={state} />
    </>
  )
}

test('a form starts with the law, then follows the stricter company rule and says whose it is', async () => {
  // The value '1.2' comes as text and has to become a number, since the evaluation drops whatever
  // is not a finite number. The 0.5 is bound to a project that the form does not name, so 1.2
  // governs; 2 and 3 are laxer than 1.8288 and are only mentioned.
  answerRequests({
    [RULES]: [
      rule({ value: '1.2' }),
      rule({ value: 0.5, projectId: 'tower' }),
      rule({ value: 2, referenceTitle: 'Old manual' }),
      rule({ value: 3, referenceTitle: 'Client rules' }),
    ],
  })
  render(<Form />)
  expect(screen.getByText('loading 1.8288')).toBeTruthy()
  await screen.findByText('ready 1.2')
  screen.getByText('Policy (stricter)')
  screen.getByText(/^Work at height procedure - stricter than 1\.829 m \(29 CFR 1926\.501/)
  screen.getByText('Not applied because less strict than the law: Old manual (2 m)، Client rules (3 m)')
})

test('a form says when the company limits are missing, and loads them when asked again', async () => {
  const answers: Record<string, unknown> = { [RULES]: unreached }
  answerRequests(answers)
  render(<Form />)
  await screen.findByText(/could not be loaded/)
  // A failed request leaves the form usable, with the law's value.
  screen.getByText('ready 1.8288')
  // The object handed over above is changed in place, so the next request finds a rule.
  answers[RULES] = [rule({ value: 1.5 })]
  await userEvent.click(screen.getByRole('button', { name: 'Try again' }))
  await screen.findByText('ready 1.5')
  expect(screen.queryByText(/could not be loaded/)).toBeNull()
})

test('an activity without limits shows its written requirements, or nothing', async () => {
  const clause = { kind: 'CLAUSE', parameterKey: null, activityKey: 'NOISE', clauseRef: '7' }
  answerRequests({ [RULES]: [rule({ ...clause, requirementText: 'Wear ear defenders.' })] })
  const { rerender } = render(<Form activity="NOISE" />)
  const requirement = await screen.findByRole('listitem')
  expect(requirement.textContent).toBe('Wear ear defenders. (Work at height procedure §7)')
  rerender(<Form activity="ISOLATION" />)
  // With no limits, no clauses and no failure the panel returns null, so its heading disappears.
  await waitFor(() => expect(screen.queryByRole('heading')).toBeNull())
})
