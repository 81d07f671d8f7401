/*
 * Renders the card with a draft, presses the button for self-approval and checks which question,
 * if any, appears about hazards without controls.
 */
import { screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { AssessmentCard } from './AssessmentCard'

afterEach(() => vi.unstubAllGlobals())

const row = (applicability: string, ...controlMeasures: string[]) => ({ applicability, controlMeasures })

// The first case asks nothing, since the row without controls does not apply. In the second, one
// of three applicable rows has a barrier, which leaves 2.
test.each([
  [[row('APPLICABLE', 'Barrier'), row('NOT_APPLICABLE')], null],
  [[row('APPLICABLE', 'Barrier'), row('APPLICABLE'), row('APPLICABLE')], 'No controls chosen yet: 2'],
])('before an assessment is approved it says how many hazards have no control: %#', async (rows, asked) => {
  const assessment = { id: 'a', status: 'DRAFT', canEdit: true, createdBy: 'me', seen: {}, rows }
  await showTo(
    {},
    <MemoryRouter>
      <AssessmentCard
        assessment={assessment as never}
        onSave={() => new Promise(() => {})}
        onChanged={async () => {}}
        acceptAll={null}
      >
        {null}
      </AssessmentCard>
    </MemoryRouter>,
    {},
  )
  await userEvent.click(screen.getByRole('button', { name: 'Approve (self-approval)' }))
  // With no alert on the page the chain ends in undefined, which is turned into null to match the
  // first case.
  expect(screen.queryByRole('alert')?.querySelector('strong')?.textContent ?? null).toBe(asked)
})
