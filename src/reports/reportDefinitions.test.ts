import i18next from 'i18next'
import { expect, onTestFinished, test } from 'vitest'
import { findings } from '@/assets/assetReports'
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

test('a defect that was read in one language is written in that of the file', async () => {
  const item = { name: 'The brakes hold', nameAr: 'الفرامل تمسك' }
  answerRequests({ '/rest/v1/safety_findings': [{ item, description: item.name }] })
  const { rows } = await findings(NAMES)
  onTestFinished(async () => void (await i18next.changeLanguage('en')))
  await i18next.changeLanguage('ar')
  expect(rows[0]!.cells()).toContain(`${i18next.t('assets:result.FAIL')}: ${item.nameAr}`)
})
