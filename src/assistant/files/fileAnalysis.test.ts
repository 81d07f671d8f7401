import { expect, test, vi } from 'vitest'
import { exportTableXlsx } from '@/documents/exportTable'
import { analyzeFile } from './fileAnalysis'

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
  expect(await analyzeFile(new File([saved.file], 'norva-hours.xlsx'))).toMatchObject({
    headers: ['Date', 'Hours'],
    rows: 2,
    columns: [
      { kind: 'date', from: '2030-05-01', to: '2030-05-02' },
      { kind: 'number', sum: 824 },
    ],
  })
})
