/*
 * Checks that a failed AI generation shows both the application's explanation for that kind of
 * failure and the provider's own message. The page is rendered once with an approved statement and
 * one active provider, then every kind in the English texts is tried in turn on the same button.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { fail, ok } from '@/core/serviceResult'
import { aiProviderService, type AiProviderConfiguration } from '@/integrations/aiProviderService'
import texts from '@/locales/en/methodStatements.json'
import { methodStatementRepository } from './methodStatementRepository'
import type { MethodStatement } from './methodStatementRecords'
import { NewRiskAssessmentPage } from './NewRiskAssessmentPage'

afterEach(() => vi.restoreAllMocks())

test('whatever a provider fails with is explained and quoted, also its own rate limit', async () => {
  const create = vi.spyOn(methodStatementRepository, 'generateWithAi')
  vi.spyOn(methodStatementRepository, 'getMethodStatement').mockResolvedValue(
    ok({ title: 'Piling', version: 1, status: 'APPROVED', workSteps: [] } as unknown as MethodStatement),
  )
  vi.spyOn(aiProviderService, 'listConfigurations').mockResolvedValue(
    ok([{ provider: 'ANTHROPIC', model: 'm', status: 'active' } as AiProviderConfiguration]),
  )
  // No route matches here, so the page takes '' as its id; the mocked read answers all the same.
  render(<NewRiskAssessmentPage />, { wrapper: MemoryRouter })
  for (const [kind, explanation] of Object.entries(texts.raSection.aiErrorKind)) {
    // The code is the kind behind AI_, which the page strips to find the explanation.
    create.mockResolvedValue(fail(`Rate limit reached for ${kind}`, `AI_${kind}`))
    fireEvent.click(await screen.findByRole('button', { name: texts.raSection.generateAi }))
    const [line] = await screen.findAllByText(`${explanation} - Rate limit reached for ${kind}`)
    expect(line).toBeTruthy()
  }
})
