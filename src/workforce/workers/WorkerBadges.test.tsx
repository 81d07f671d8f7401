/*
 * Renders the badges for partial workers laid over a base with nothing against it, and matches
 * their joined text, so a pattern also fixes which badge comes first.
 */
import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { Worker } from '../workerRecords'
import { WorkerBadges } from './WorkerBadges'

const WORKER = { status: 'ACTIVE', contractorStatus: null, lastMedicalExam: null, requirementGaps: [] }
const holds = (...states: string[]) => ({ credentials: states.map((state) => ({ state })) })

// The two empty patterns demand no badge at all: having no credentials is not called valid, and a
// valid one does not hide a gap.
test.each([
  [holds('VALID'), /^credentials valid/],
  [holds(), /^$/],
  [{ ...holds('VALID'), requirementGaps: [{}] }, /^$/],
  [holds('VALID', 'EXPIRING'), /^1 expiring/],
  [holds('VALID', 'EXPIRED'), /^1 expired/],
  [{ ...holds(), lastMedicalExam: { result: 'UNFIT' } }, /^Medically unfit/],
  [{ ...holds(), contractorStatus: 'EXCLUDED' }, /^Contractor/],
])('what speaks against the work of somebody with %o: %s', (changes, badges) => {
  const { container } = render(<WorkerBadges worker={{ ...WORKER, ...changes } as unknown as Worker} />)
  expect(container.textContent).toMatch(badges)
})
