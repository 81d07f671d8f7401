/*
 * Renders two parts of the findings view with little more than the props they read, cast to the
 * full types, and checks what the reader is told.
 */
import { screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { CorrectiveAction } from '@/registers/correctiveActionService'
import { showTo } from '@/testing/showTo'
import { CloseFindingForm } from './FindingForms'
import { FindingLine } from './FindingLine'

afterEach(() => vi.unstubAllGlobals())

test.each<[CorrectiveAction['status'], boolean]>([
  ['DONE', true],
  ['VERIFIED', false],
])('whoever closes a defect whose corrective action is %s hears that it waits: %s', async (status, waits) => {
  // DONE still has a transition left, so the form warns; VERIFIED has none, so it does not. The id
  // is there because the editor's key is built from it.
  const props = { finding: { id: 'f1', actions: [{ status }] }, action: {} }
  await showTo({}, <CloseFindingForm {...(props as Parameters<typeof CloseFindingForm>[0])} />, {})
  expect(screen.queryByText('Verify or cancel its corrective actions first.') !== null).toBe(waits)
})

test('a closed finding still says how severe it was', async () => {
  const finding = { status: 'CLOSED', severity: 'CRITICAL', description: 'Crack', actions: [] }
  // No action is passed: a closed finding offers no buttons, and DefectPhotos returns null for an
  // empty list before it would need one.
  const props = { finding, file: { people: [] }, photos: [], pictures: {} }
  await showTo({}, <FindingLine {...(props as unknown as Parameters<typeof FindingLine>[0])} />, {})
  expect(screen.getByText('Closed')).toBeTruthy()
  expect(screen.getByText('Critical')).toBeTruthy()
})
