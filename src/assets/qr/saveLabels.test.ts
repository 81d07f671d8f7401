/*
 * Runs saveLabels for one asset with a canned token answer and a mocked renderer, then checks the
 * text handed to that renderer.
 */
import { expect, test, vi } from 'vitest'
import { answerRequests } from '@/testing/answering'
import type { AssetListItem } from '../assetRecords'
import { renderQrLabelSheetPdf } from './renderQrCard'
import { saveLabels } from './saveLabels'

vi.mock('./renderQrCard', () => ({ renderQrLabelSheetPdf: vi.fn(async () => new Blob()) }))
vi.mock('@/documents/downloadBlob', () => ({ downloadBlob: () => {} }))

test('a label, which hangs there for years, says on which day the machine was available', async () => {
  answerRequests({ '/rest/v1/rpc/issue_norva_site_safety_qr_token': { token: '0af3' } })
  const crane = { id: 'crane', name: 'Crane', status: 'AVAILABLE', inspectionStatus: 'NOT_REQUIRED' }
  expect(await saveLabels([crane as AssetListItem])).toMatchObject({ success: true })
  const [labels] = vi.mocked(renderQrLabelSheetPdf).mock.calls[0]!
  // The date comes before the state, as in 05/03/2030: Available. The pattern takes any date, so
  // the test does not hang on the day it runs.
  expect(labels[0]!.lines[0]).toMatch(/^\d\d\/\d\d\/\d{4}: Available$/)
})
