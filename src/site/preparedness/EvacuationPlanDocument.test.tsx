/*
 * Renders the paper of a plan without scenarios, contacts or drills, once as active and once as
 * superseded, and looks for the word Superseded, which may stand on the second alone.
 */
import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { EmergencyPlan } from '@/registers/siteRecords'
import { EvacuationPlanDocument } from './EvacuationPlanDocument'

test.each([
  ['ACTIVE', false],
  ['SUPERSEDED', true],
] as const)('whether the paper of a plan that is %s says that another has replaced it', (status, says) => {
  const plan = { title: 'Quay', status, scenarios: [], contacts: [] } as unknown as EmergencyPlan
  const { container } = render(
    <EvacuationPlanDocument plan={plan} drills={[]} organization="" madeAt={new Date(0)} />,
  )
  expect(container.textContent.includes('Superseded')).toBe(says)
})
