/*
 * Renders the company's card from small made-up overviews and checks the notices and the rejection
 * note that a contractor gets to read.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { PortalOverview } from '@/core/portalService'
import { PortalCompany } from './PortalCompany'

// The second value says whether the blocking notice is expected: a restriction alone does not
// block, an expired insurance beside it does.
test.each([
  [['CONTRACTOR_RESTRICTED'], false],
  [['CONTRACTOR_RESTRICTED', 'CONTRACTOR_INSURANCE_EXPIRED'], true],
])(
  'a contractor who may do some types of work reads which; with %j it can do none: %s',
  async (codes, isBlocked) => {
    // Just a part of the overview is filled in, hence the cast through unknown.
    const overview = {
      contractor: { name: 'Delta', status: 'RESTRICTED', restrictedPermitTypes: ['LIFTING'] },
      eligibilityIssues: codes.map((code) => ({ code, name: 'Delta', status: null, kind: null })),
      outstandingActions: [],
      prequalification: null,
    } as unknown as PortalOverview
    render(<PortalCompany overview={overview} />)
    // The allowed types appear in both cases. Waiting for them first ensures that the card is
    // drawn before the other notice is looked for, as its absence would otherwise prove nothing.
    await screen.findByText(/: Lifting/)
    expect(screen.queryByText(/^You cannot take part/) !== null).toBe(isBlocked)
  },
)

test('a contractor whose prequalification was rejected reads why', async () => {
  const overview = {
    contractor: { name: 'Delta', status: 'ACTIVE', restrictedPermitTypes: [] },
    eligibilityIssues: [],
    outstandingActions: [],
    prequalification: { status: 'REJECTED', validUntil: null, decisionNote: 'No safety officer' },
  } as unknown as PortalOverview
  render(<PortalCompany overview={overview} />)
  await screen.findByText('No safety officer')
})
