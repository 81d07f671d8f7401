import { expect, test } from 'vitest'
import english from '@/locales/en'
import { answerRequests } from '@/testing/answering'
import { REPORT_DEFINITIONS } from './reportDefinitions'

const NAMES = { person: () => '', project: () => '' }

test('each column that has a name stands in a register', async () => {
  answerRequests({})
  const tables = await Promise.all(REPORT_DEFINITIONS.map(({ load }) => load?.(NAMES)))
  const written = new Set<string>(tables.flatMap((table) => table?.columns ?? []))
  expect(Object.keys(english.reports.col).filter((column) => !written.has(column))).toEqual([])
})
