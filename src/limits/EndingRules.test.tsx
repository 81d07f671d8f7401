/*
 * Renders the notice over prepared answers and compares its list items, in order, with the
 * expected sentences.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { answerRequests } from '@/testing/answering'
import { EndingRules } from './EndingRules'

/**
 * `rest` is spread last, so a case can replace a default, as the rule of `client` does with its
 * reference.
 */
const rule = (id: string, rest: object) => ({
  id,
  kind: 'LIMIT',
  status: 'APPROVED_ACTIVE',
  referenceId: 'policy',
  referenceTitle: 'Safety policy',
  referenceStatus: 'APPROVED_ACTIVE',
  ...rest,
})

const SLINGS = 'Minimum sling leg angle from horizontal: 60 ° until now, then 45 ° (Client rules)'

// `law` is not among the answered documents, so all three rules of `policy` end. `client` is, so
// only the sling angle ends, the one limit that both set.
test.each([
  [
    'a law',
    'law',
    [
      'Maximum free fall distance: 1.2 m until now, then 1.829 m (Law / standard)',
      SLINGS,
      'Noise Exposure: Wear ear defenders.',
    ],
  ],
  ['a document that sets one limit and takes over the rest', 'client', [SLINGS]],
])(
  'whoever replaces a policy by %s reads what ends, and what governs then',
  async (_, replacement, ending) => {
    answerRequests({
      '/rest/v1/rpc/list_norva_site_safety_policy_rules': [
        rule('1', { parameterKey: 'maxFreeFallM', value: 1.2 }),
        rule('2', { parameterKey: 'minSlingAngleDeg', value: 60 }),
        rule('3', { kind: 'CLAUSE', activityKey: 'NOISE', requirementText: 'Wear ear defenders.' }),
        rule('4', {
          parameterKey: 'minSlingAngleDeg',
          value: 45,
          referenceId: 'client',
          referenceTitle: 'Client rules',
        }),
      ],
      '/rest/v1/safety_requirements': [{ id: 'policy' }, { id: 'client' }],
    })
    render(<EndingRules referenceId="policy" replacementId={replacement} />)
    // The list appears only after both requests are answered, hence the waiting query.
    const lines = await screen.findAllByRole('listitem')
    expect(lines.map(({ textContent }) => textContent)).toEqual(ending)
  },
)
