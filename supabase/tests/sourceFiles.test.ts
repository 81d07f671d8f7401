import { readFile } from 'node:fs/promises'
import { expect, onTestFinished } from 'vitest'
import { backendClient } from '../../src/core/backendClient.ts'
import type { ExtractionOutcome } from '../../src/references/library/records.ts'
import { extractSourceFile } from '../../src/references/library/sourceFiles.ts'
import { law } from '../functions/extract-reference-source/reading/hostileFiles.ts'
import { deviceOf, invokeAs } from './signedInDevice.ts'
import { test } from './storedSource.ts'

const POLICY = 'supabase/functions/extract-reference-source/reading/fromAnOfficeProgram.pdf'

test("any member has a reference's file read, once, whatever letters its name holds", async ({
  storeSource,
  server,
}) => {
  const { sourceFileId, readText } = await storeSource('Rev. 3 (final) & signed.pdf', await readFile(POLICY))
  const extract = () => invokeAs(server, 'viewer', 'extract-reference-source', { sourceFileId })
  const done = { success: true, data: { extractionStatus: 'SUCCEEDED', message: '' } }
  expect(await extract()).toEqual(done)
  expect(await readText()).toContain('حزام الأمان')
  expect(await extract()).toEqual(done)
  expect(await invokeAs(server, 'neighbour', 'extract-reference-source', { sourceFileId })).toEqual({
    success: false,
    error: { message: 'SOURCE FILE NOT FOUND' },
  })
})

test('a long law is read to its end, in turns that say how far it is', async ({ storeSource, server }) => {
  const { sourceFileId, readText } = await storeSource('law.pdf', law(100))
  backendClient.client = await deviceOf(server, 'viewer')
  onTestFinished(() => backendClient.reset())
  const turns: ExtractionOutcome[] = []
  const result = await extractSourceFile(sourceFileId, (turn) => turns.push(turn))
  expect(result).toMatchObject({ data: { extractionStatus: 'SUCCEEDED', message: '' } })
  expect(turns[0]).toMatchObject({ extractionStatus: 'PROCESSING', pages: 100 })
  const articles = (await readText())!.match(/Article \d+/g)
  expect(articles).toEqual(Array.from({ length: 100 }, (_, index) => `Article ${index + 1}`))
})
