/*
 * Follows files through the assistant from end to end: a workbook exported by the application is
 * read back on the device, and text files go to an agent whose answers are faked.
 */
import { expect, test, vi } from 'vitest'
import { exportTableXlsx } from '@/documents/exportTable'
import { analyzeFile } from './fileAnalysis'
import { answerRequests } from '@/testing/answering'
import { analyzeFileWithAi } from '../ai/agentTurn'

/**
 * Vitest moves vi.mock above the imports, so what its factory uses must be hoisted as well.
 */
const saved = vi.hoisted(() => ({ file: new Blob() }))
vi.mock('@/documents/downloadBlob', () => ({ downloadBlob: (file: Blob) => Object.assign(saved, { file }) }))

test('a register that was saved here is read by its own headings', async () => {
  await exportTableXlsx({
    title: 'Man-hours',
    subtitle: 'Nile Gate · All projects',
    generatedAt: 'Prepared on 1 May 2030',
    columns: ['Date', 'Hours'],
    rows: [
      ['01/05/2030', 416],
      ['02/05/2030', 408],
    ],
    fileName: 'norva-hours',
    rtl: false,
  })
  // The headings are found only if the lines above the table are skipped. The sum is 416 + 408 =
  // 824, and 02/05/2030 is read with the day first.
  expect(await analyzeFile(new File([saved.file], 'norva-hours.xlsx'))).toMatchObject({
    headers: ['Date', 'Hours'],
    rows: 2,
    columns: [
      { kind: 'date', from: '2030-05-01', to: '2030-05-02' },
      { kind: 'number', sum: 824 },
    ],
  })
})

// The long text has 10,000 lines of 5 characters, 50,000 in all. The short one must give no note.
test.each([
  ['short', undefined],
  ['Line\n'.repeat(10_000), 'Only the beginning of the file was read.'],
])('an answer about a long file says that only its beginning was read', async (text, note) => {
  let sent = ''
  answerRequests({
    '/functions/v1/norva-assistant': ({ body }: { body: { fileText: string } }) => {
      sent = body.fileText
      return { success: true, data: { answer: 'It is a list.' } }
    },
  })
  const file = new File([text], 'plan.txt', { type: 'text/plain' })
  expect((await analyzeFileWithAi(file, 'What is it?', { history: [], web: false })).note).toBe(note)
  // The mark at the end of what was sent and the note in the reply must appear together or not at
  // all.
  expect(sent.endsWith('[…]')).toBe(note !== undefined)
})
