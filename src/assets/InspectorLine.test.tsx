/*
 * Compares the whole line of text for an inspection in four cases: by the person who entered it,
 * by a colleague, entered on a later day, and by somebody from outside.
 */
import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import { InspectorLine } from './InspectorLine'

/**
 * Inspected and entered on the same day by the same person, so any addition to the line comes from
 * what a case changes.
 */
const INSPECTION = {
  inspectedAt: '2026-12-30T08:00:00Z',
  createdAt: '2026-12-30T09:00:00Z',
  inspectedBy: 'Sara',
  performedByUserId: null,
  performedByName: null,
  performedByCompany: null,
  performedByQualification: null,
  performedByJobTitle: null,
}

test.each([
  ['Sara - Engineer', { performedByJobTitle: 'Engineer', performedByUserId: 'Sara' }],
  ['Omar - recorded by Sara', { performedByUserId: 'Omar' }],
  ['Sara - Entered 30/12/2026, by Sara', { inspectedAt: '2026-12-20T08:00:00Z' }],
  [
    'Hisham - Examiner · Red Sea · LEEA 4471 (external) - recorded by Sara',
    {
      performedByName: 'Hisham',
      performedByJobTitle: 'Examiner',
      performedByCompany: 'Red Sea',
      performedByQualification: 'LEEA 4471',
    },
  ],
])('%s', (line, performed) => {
  // Ids serve as names here, which lets the expected lines be read straight from the data.
  const { container } = render(
    <InspectorLine inspection={{ ...INSPECTION, ...performed }} nameOf={(id) => id ?? '—'} />,
  )
  expect(container.textContent).toBe(line)
})
